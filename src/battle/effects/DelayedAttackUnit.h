#pragma once

#include <functional>
#include <vector>

namespace Palvo::Battle {

// Base of what strikes now and hits later. The delay counts in the time of the steps.
class DelayedAttackUnit {
protected:
    void AddDelayedAttack(float delay, std::function<void()> onAttack) {
        _delayedAttacks.push_back({delay, 0, std::move(onAttack)});
    }
    void HandleDelayedAttacks(float deltaTime) {
        if (_delayedAttacks.empty()) return;
        std::erase_if(_delayedAttacks, [deltaTime](DelayedAttack& attack) {
            attack.CurTime += deltaTime;
            if (!(attack.Delay <= attack.CurTime)) return false;
            try {
                attack.OnAttack();
            } catch (...) { // the others still hit
            }
            return true;
        });
    }
    void RemoveAllDelayedAttacks() { _delayedAttacks.clear(); }

private:
    struct DelayedAttack {
        float Delay;
        float CurTime;
        std::function<void()> OnAttack;
    };
    std::vector<DelayedAttack> _delayedAttacks;
};

} // namespace Palvo::Battle
