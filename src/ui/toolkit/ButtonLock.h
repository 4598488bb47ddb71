#pragma once

#include "core/Lifecycle.h"

namespace Palvo {

class ITime;

// Keeps the player from pressing a second button while the first one still works. Whoever acts on a press
// checks IsLocked, locks, and unlocks when all is done.
class ButtonLock final : public ITickable {
public:
    explicit ButtonLock(ITime& time) : _time(time) {}

    bool IsLocked() const { return _isLocked; }
    void LockButtons(); // until they are unlocked
    void UnlockButtons();
    void LockFor(float seconds);
    void LockForAnswer() { LockFor(2); } // then the player may go on without it
    void Tick() override;

private:
    ITime& _time;
    float _lockedTime = 0;
    bool _isLocked = false;
};

} // namespace Palvo
