#pragma once

#include "core/Owner.h"
#include "script/PlayerHands.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <random>
#include <string>

namespace Palvo {

class Client;
class Frames;
class GameWindow;
class ViewModel;

// A newcomer who cannot wait: whatever an arrow or a hand points at is tapped as soon as it can be seen, and
// often twice. Ends in the free game, in the player's base, and fails where the tutorial hangs or leaves out
// what is to be built. The same seed makes the same choices.
class EagerPlayer final : private Owner {
public:
    using Instruction = std::function<Routine(std::string)>; // of a script

    EagerPlayer(Client& client, Frames& frames, GameWindow& window, Instruction carryOut)
        : _client(client), _frames(frames), _window(window), _hands(window), _carryOut(std::move(carryOut)) {}

    // So many of a hundred times a restless player does something else: goes back, taps elsewhere, or leaves
    // the game for a moment. Some of them begin it anew in each part of the tutorial.
    Routine Play(uint32_t seed, int restlessness);

private:
    // What the player does next: a tap, or an instruction.
    struct Move {
        std::string Reason;
        std::optional<QPointF> Place;
        std::string Instruction;
    };

    void Watch();
    void OnFinished() { _isOver = true; }
    std::optional<Move> AnyMove();
    Routine Act(Move move);
    std::optional<Move> NextMove();
    std::optional<Move> AnswerTo(ViewModel& alert);
    std::optional<Move> MoveOnPage(); // that needs no arrow
    std::optional<Move> Press(const char* button, const std::string& reason = "");
    void Note(const std::string& action);
    int Choose(int count) { return std::uniform_int_distribution(0, count - 1)(_random); }

    Client& _client;
    Frames& _frames;
    GameWindow& _window;
    PlayerHands _hands;
    const Instruction _carryOut;
    std::mt19937 _random;
    bool _isOver = false;
    int _stage = -1;
    double _since = 0;            // when this stage began
    int _restarts = 0;            // in it
    std::deque<std::string> _way; // the last things that happened
};

} // namespace Palvo
