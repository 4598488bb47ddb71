#pragma once

#include "battle/BattleEnumerations.h"

namespace Palvo::Battle {

// The freeze of a building or a sentry. Freezes add up; a protected entry is spared by the standard ones.
class FreezeHelper {
public:
    bool IsFrozen() const { return _freezeTimer > 0; }
    bool IsProtected() const { return _isProtected; }
    Battle::FreezeType FreezeType() const { return _freezeType; }

    void FreezeFor(float seconds, Battle::FreezeType freezeType) {
        _freezeType = freezeType;
        _freezeTimer += seconds;
    }
    void StopFreeze() {
        _freezeTimer = 0;
        _isProtected = true;
    }
    void ResetProtection() { _isProtected = false; }

    // Takes a step off the freeze. Returns whether its owner may act in this step, and leaves the time that
    // it has for that. A freeze that ends exactly with the step stays as it was: the owner acts, and still
    // counts as frozen.
    bool TickFreeze(float& deltaTime) {
        if (_freezeTimer <= 0) return true;
        const float rest = _freezeTimer - deltaTime;
        if (rest > 0) {
            _freezeTimer = rest;
            return false;
        }
        if (rest < 0) {
            deltaTime = -rest;
            _freezeTimer = 0;
        }
        return true;
    }

private:
    float _freezeTimer = 0;
    bool _isProtected = false;
    Battle::FreezeType _freezeType{};
};

} // namespace Palvo::Battle
