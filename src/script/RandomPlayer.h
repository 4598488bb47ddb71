#pragma once

#include "core/Owner.h"
#include "script/PlayerHands.h"

#include <cstdint>
#include <deque>
#include <random>
#include <string>

class QRectF;

namespace Palvo {

class Client;
class Frames;

// Plays without a plan: taps, drags, pinches and goes back at random. It finds what no script thinks of. The
// same seed makes the same choices.
//
// It fails when the client logs an error, when no way leads out of what the player sees at last, or when the
// player has other runes than the server believes. Then it tells how it came there.
class RandomPlayer final : private Owner {
public:
    RandomPlayer(Client& client, Frames& frames, GameWindow& window)
        : _client(client), _frames(frames), _window(window), _hands(window) {}

    Routine Play(float seconds, uint32_t seed);

private:
    Routine Act();
    Routine TapOneAfterTheOther(QPointF first, QPointF second);
    Routine LeaveAll();
    Routine WaitForLoading();
    Routine CompareRunes();

    // Remembers what is done next, and on which screens.
    void Note(const std::string& action);
    QPointF Noted(QPointF place);

    bool IsAskedToQuit() const;
    bool CanChooseFirstLand() const;
    void ListenToLog();
    void OnError(const std::string& name, const std::string& message);

    int Choose(int count) { return std::uniform_int_distribution(0, count - 1)(_random); }
    QPointF PlaceIn(const QRectF& area);
    QPointF AnyPlace();
    std::vector<QPointF> AnyWay();
    QPointF AnyButton();

    Client& _client;
    Frames& _frames;
    GameWindow& _window;
    PlayerHands _hands;
    std::mt19937 _random;
    std::string _firstError;
    std::deque<std::string> _way; // the last things that it did
};

} // namespace Palvo
