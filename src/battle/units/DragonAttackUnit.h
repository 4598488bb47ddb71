#pragma once

#include "battle/units/AttackUnit.h"

namespace Palvo::Battle {

// An attacker that flies: straight at its target, over all that stands in the way.
class DragonAttackUnit final : public AttackUnit {
public:
    DragonAttackUnit(IBattle& battle, Cell gridPosition, TroopTypeEnum troopType, const TroopUnit& stats,
                     std::string barrackUnitId);

    void Damage(float damageAmount, IBattleEntry* attackingEntry) override;

private:
    void InternalTick(float deltaTime) override;
    void Attack() override;
    void FindTarget();
    void Fly(float deltaTime);

    const PreferredTargetEnum _preferredTarget;
};

} // namespace Palvo::Battle
