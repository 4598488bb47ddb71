#pragma once

#include "core/Owner.h"
#include "script/PlayerHands.h"

#include <cstdint>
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
// player has other runes than the server believes.
class RandomPlayer final : private Owner {
public:
    RandomPlayer(Client& client, Frames& frames, GameWindow& window, InputEvents& input)
        : _client(client), _frames(frames), _window(window), _hands(window, input) {}

    Routine Play(float seconds, uint32_t seed);

private:
    Routine Act();
    Routine TapOneAfterTheOther(QPointF first, QPointF second);
    Routine LeaveAll();
    Routine WaitForLoading();
    Routine CompareRunes();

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
};

} // namespace Palvo
