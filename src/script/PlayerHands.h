#pragma once

#include "core/Routine.h"

#include <QPointF>

#include <vector>

namespace Palvo {

class GameWindow;
struct InputEvents;

// Touches the window and presses keys as a player does. Places are those of the window.
class PlayerHands final {
public:
    PlayerHands(GameWindow& window, InputEvents& input) : _window(window), _input(input) {}

    // One finger along these points; a single one is a tap.
    Routine Drag(std::vector<QPointF> points);
    Routine Swipe(QPointF from, QPointF to); // as the system tells of it
    Routine Tap(QPointF place) { return Drag(std::vector{place}); }
    // Two fingers around a point, from one distance to another, which turn by so many degrees.
    Routine Pinch(QPointF middle, float from, float to, float turn);
    Routine PressBack();

private:
    GameWindow& _window;
    InputEvents& _input;
};

} // namespace Palvo
