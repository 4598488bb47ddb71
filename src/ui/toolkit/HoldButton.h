#pragma once

#include "engine/views/GuardedObject.h"

#include <QBasicTimer>
#include <QElapsedTimer>
#include <QVariantList>

namespace Palvo {

// Repeats a button's click while it is held, faster the longer, and lets it rest after each. Times are in
// seconds. A Touch has one.
class HoldButton : public GuardedObject {
    Q_OBJECT
    Q_PROPERTY(float initialHoldTime MEMBER _initialHoldTime)
    // What happens from which time on: {startTime, eventFires, iterationSpeed}, by ascending start times.
    Q_PROPERTY(QVariantList steps MEMBER _steps)
    Q_PROPERTY(float cooldown MEMBER _cooldown)
    Q_PROPERTY(bool cooling READ IsCooling NOTIFY coolingChanged)
public:
    Q_INVOKABLE void press();
    Q_INVOKABLE bool release(); // false if the press has fired already, and is no click
    Q_INVOKABLE void advance(float seconds);
    Q_INVOKABLE void rest();
    bool IsCooling() const { return _rest.isActive(); }
    Q_SIGNAL void fired();
    Q_SIGNAL void pressing(); // once a frame
    Q_SIGNAL void coolingChanged();

private:
    void timerEvent(QTimerEvent* event) override;

    float _initialHoldTime = 0.25f;
    QVariantList _steps;
    float _timeSinceFire = 0;
    float _timeHeld = 0;
    float _cooldown = 0;
    QBasicTimer _frames;
    QElapsedTimer _frame;
    QBasicTimer _rest;
    bool _isPressed = false;
    bool _isHolding = false;
    bool _hasFired = false;
};

} // namespace Palvo
