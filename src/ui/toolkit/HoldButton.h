#pragma once

#include "engine/views/GuardedObject.h"

#include <QVariantList>

namespace Palvo {

// Repeats a button's click while it is held, faster the longer. Times are in seconds. A Touch has one.
class HoldButton : public GuardedObject {
    Q_OBJECT
    Q_PROPERTY(float initialHoldTime MEMBER _initialHoldTime)
    // What happens from which time on: {startTime, eventFires, iterationSpeed}, by ascending start times.
    Q_PROPERTY(QVariantList steps MEMBER _steps)
public:
    Q_INVOKABLE void press();
    Q_INVOKABLE bool release(); // false if the press was a hold, which is no click
    Q_INVOKABLE void advance(float seconds);
    Q_SIGNAL void fired();

private:
    float _initialHoldTime = 0.25f;
    QVariantList _steps;
    float _timeSinceFire = 0;
    float _timeHeld = 0;
    bool _isPressed = false;
    bool _isHolding = false;
};

} // namespace Palvo
