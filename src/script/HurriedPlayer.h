#pragma once

#include "core/Owner.h"
#include "script/PlayerHands.h"

#include <functional>
#include <set>
#include <string>
#include <tuple>
#include <vector>

namespace Palvo {

class Client;
class Frames;
enum class GameState : int32_t;

// Presses a button and is elsewhere before the answer comes, which then may lead nobody away.
class HurriedPlayer final : private Owner {
public:
    using ServerCall = std::function<Promise<>(const std::string& controlRoute)>;

    HurriedPlayer(Client& client, Frames& frames, GameWindow& window, ServerCall callServer)
        : _client(client), _frames(frames), _window(window), _hands(window),
          _callServer(std::move(callServer)) {}

    // Does so with each button of a page, and of what it opens there. The player gets to the page by the first
    // of these, and goes on to another screen of its module, or to another module.
    Routine Play(std::function<Routine()> toPage, std::string elsewhere);

    // Does something while all connections are dead, and fails if the player is held until the game shows what they
    // wait for.
    Routine PlayThroughGap(std::function<Routine()> action, std::function<bool()> isShown);
    // Does something while the game's server answers nothing, and fails if the player is held until the back button
    // leads on. If that takes its time, it must stand on the screen as well.
    Routine PlayInSilence(std::function<Routine()> action);

private:
    struct Button {
        std::string Label;
        QPointF Place;
    };
    using Way = std::vector<Button>; // one is pressed after the other

    Routine Return(GameState module);
    Routine Retreat();
    Routine PressAll(Way way); // the answer to the last one comes late
    Routine Press(Button button);
    Routine Leave(std::string elsewhere);
    Routine Watch(std::string pressed, std::string elsewhere);
    Routine Rest();
    void TellOfHold(const std::string& place, double start) const;
    GameState Module() const;
    std::string Place() const;     // the module and its screen
    std::string FrontView() const; // in the middle of the window
    std::vector<Button> NewButtons();

    Client& _client;
    Frames& _frames;
    GameWindow& _window;
    PlayerHands _hands;
    const ServerCall _callServer;
    std::set<std::tuple<std::string, int, int>> _known; // buttons, by their places
    std::string _faults;
};

} // namespace Palvo
