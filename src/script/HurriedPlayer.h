#pragma once

#include "core/Frames.h"
#include "core/Owner.h"
#include "script/PaidTally.h"
#include "script/PlayerHands.h"

#include <functional>
#include <set>
#include <string>
#include <tuple>
#include <vector>

namespace Palvo {

class Client;
enum class GameState : int32_t;

// Presses a button and is elsewhere before the answer comes, which then may lead nobody away. If the press
// pays, gets, creates or says something, the player comes back and presses again before they can know what
// became of the first time: the server does it once, and no notice speaks of a failure.
class HurriedPlayer final : private Owner {
public:
    using ServerCall = std::function<Promise<std::string>(const std::string& controlRoute)>;

    HurriedPlayer(Client& client, Frames& frames, GameWindow& window, ServerCall callServer,
                  std::function<Routine()> compare)
        : _client(client), _frames(frames), _window(window), _hands(window),
          _callServer(std::move(callServer)), _compare(std::move(compare)) {}

    // What befalls a press. For the last two, the player comes back and presses again: while the request is
    // on its way, or when it was carried out and its answer was lost, as was the one to the question about
    // it.
    enum class Trouble { LateAnswer, LateRequest, LostAnswer };

    // Does so with each button of a page, and of what it opens there. The player gets to the page by the
    // first of these, and goes on to another screen of its module, or to another module. After lost answers,
    // a new start of the game must tell nothing new.
    Routine Play(std::function<Routine()> toPage, std::string elsewhere, Trouble trouble);
    // ... with a single button, to which the first of these leads, and which the second one presses.
    Routine PlayOnce(std::function<Routine()> toButton, std::function<Routine()> press, std::string button,
                     std::string elsewhere, Trouble trouble);
    const std::string& Faults() const { return _faults; } // a line for each that was found

    // Does something while all connections are dead, and fails if the player is held until the game shows
    // what they wait for.
    Routine PlayThroughGap(std::function<Routine()> action, std::function<bool()> isShown);
    // Does something while the game's server answers nothing, and fails if the player is held until the back
    // button leads on. If that takes its time, it must stand on the screen as well.
    Routine PlayInSilence(std::function<Routine()> action);

private:
    struct Button {
        std::string Label;
        QPointF Place;
    };
    using Way = std::vector<Button>; // one is pressed after the other

    // A press that the player does not wait for.
    struct Haste {
        std::string Name, Elsewhere;
        Trouble What;
        std::function<Routine()> ToButton, Press;
        bool MustPay = false; // if only after a while
    };

    Routine GoOn(const Haste& haste, GameState start, GameState module);
    Routine CompareAfterLoss(std::string page, Trouble trouble);
    Routine Return(GameState module);
    Routine Retreat();
    Routine PressBefore(Way way); // all but the last one
    Routine PressInTrouble(const Haste& haste);
    Routine PressAgain(const Haste& haste);
    Routine Press(Button button);
    Routine Leave(std::string elsewhere);
    Routine Watch(std::string pressed, std::string elsewhere);
    Routine Rest();
    Routine CountCommands();
    Routine ReadNotices();
    bool WasDoneAfterAll() const; // as a notice tells
    void Judge(const std::string& pressed);
    void Note(const std::string& fault);
    double SecondsSincePress() const { return _frames.RealtimeSinceStartup() - _pressedAt; }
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
    const std::function<Routine()> _compare;
    PaidTally _tally; // since the press
    std::vector<std::string> _notices;
    Scope _reading;
    double _pressedAt = 0;
    bool _isBack = false;                               // and has pressed again
    std::set<std::tuple<std::string, int, int>> _known; // buttons, by their places
    std::string _faults;
};

} // namespace Palvo
