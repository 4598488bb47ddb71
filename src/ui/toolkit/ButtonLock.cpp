#include "ui/toolkit/ButtonLock.h"

#include "core/ITime.h"

namespace Palvo {

void ButtonLock::LockButtons() {
    _isLocked = true;
    _lockedTime = 0;
}

void ButtonLock::UnlockButtons() {
    _isLocked = false;
    _lockedTime = 0;
}

void ButtonLock::LockFor(float seconds) {
    _isLocked = true;
    _lockedTime = seconds;
}

void ButtonLock::Tick() {
    if (_lockedTime <= 0) return;
    _lockedTime -= _time.DeltaTime();
    if (_lockedTime <= 0) _isLocked = false;
}

} // namespace Palvo
