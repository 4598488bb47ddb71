#pragma once

#include "core/Routine.h"

#include <QEventPoint>
#include <QPointF>
#include <QString>

#include <map>
#include <vector>

namespace Palvo {

class GameWindow;

// Touches the window and presses keys as a player does. Places are those of the window.
class PlayerHands final {
public:
    using Way = std::vector<QPointF>;

    explicit PlayerHands(GameWindow& window) : _window(window) {}

    // One finger along these points. It rests where a point follows itself; a single one is a tap.
    Routine Drag(Way way) { return Move({std::move(way)}); }
    Routine Tap(QPointF place) { return Drag({place}); }
    // Several fingers, each along a way of its own. They arrive together: one whose way has fewer points
    // comes down when as many are left to the others.
    Routine Move(std::vector<Way> ways);
    // A finger that is gone before the second frame has seen it move.
    Routine Flick(QPointF from, QPointF to);
    // Two fingers around a point, from one distance to another, which turn by so many degrees.
    Routine Pinch(QPointF middle, float from, float to, float turn);
    // Anew the line that has the focus.
    Routine Write(QString text);
    Routine PressBack();

private:
    void Touch(int finger, QPointF place, QEventPoint::State change);
    Routine Lift();

    GameWindow& _window;
    std::map<int, QPointF> _held;
};

} // namespace Palvo
