#include "ui/toolkit/HoldButton.h"

#include <QTimerEvent>
#include <QVariantMap>

namespace Palvo {

void HoldButton::press() {
    release();
    _isPressed = true;
    _frames.start(16, Qt::PreciseTimer, this);
    _frame.start();
}

bool HoldButton::release() {
    const bool isClick = !_hasFired;
    _isPressed = _isHolding = _hasFired = false;
    _timeSinceFire = _timeHeld = 0;
    _frames.stop();
    return isClick;
}

void HoldButton::advance(float seconds) {
    if (!_isPressed || _steps.isEmpty()) return;
    _timeSinceFire += seconds;
    _timeHeld += seconds;
    if (!_isHolding) {
        _isHolding = _timeHeld >= _initialHoldTime;
        return;
    }
    QVariantMap current;
    for (const QVariant& step : std::as_const(_steps))
        if (const QVariantMap values = step.toMap(); values["startTime"].toFloat() <= _timeHeld)
            current = values;
    if (current.isEmpty() || _timeSinceFire < current["iterationSpeed"].toFloat()) return;
    _timeSinceFire = 0;
    _hasFired = true;
    // What hears it may end the press.
    for (int i = 0; i < current["eventFires"].toInt() && _isPressed; ++i) Q_EMIT fired();
}

void HoldButton::rest() {
    if (_cooldown <= 0) return;
    _rest.start(int(_cooldown * 1000), this);
    Q_EMIT coolingChanged();
}

void HoldButton::timerEvent(QTimerEvent* event) {
    if (event->timerId() == _rest.timerId()) {
        _rest.stop();
        Q_EMIT coolingChanged();
    } else {
        advance(float(_frame.restart()) / 1000);
        Q_EMIT pressing();
    }
}

} // namespace Palvo

#include "moc_HoldButton.cpp"
