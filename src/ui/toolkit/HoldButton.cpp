#include "ui/toolkit/HoldButton.h"

#include <QVariantMap>

namespace Palvo {

void HoldButton::press() {
    release();
    _isPressed = true;
}

bool HoldButton::release() {
    const bool wasHold = _isHolding;
    _isPressed = _isHolding = false;
    _timeSinceFire = _timeHeld = 0;
    return !wasHold;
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
    // What hears it may end the press.
    for (int i = 0; i < current["eventFires"].toInt() && _isPressed; ++i) Q_EMIT fired();
}

} // namespace Palvo

#include "moc_HoldButton.cpp"
