#pragma once

#include "battle/buildings/BattleBuilding.h"
#include "battle/effects/DelayedAttackUnit.h"
#include "battle/effects/FreezeHelper.h"

#include <vector>

namespace Palvo::Battle {

// How a defence shoots. Times are in seconds, ranges in cells.
struct DefenseArgs {
    float AttackRange = 0;
    float AttackSpeed = 0; // time between two shots
    float AttackPoints = 0;
    float DelayedDamageTime = 0; // that a shot flies; 0 or less hits at once
};

// A defence that shoots at one attacker at a time.
class SimpleBattleBuilding final : public BattleBuilding, DelayedAttackUnit {
public:
    SimpleBattleBuilding(IBattle& battle, BattleBuildingTargetType buildingType,
                         const BattleBuildingArgs& args, const DefenseArgs& defense,
                         std::vector<AttackTypeEnum> canAttackTypes);

    void Tick(float deltaTime) override;
    void Damage(float damageAmount, IBattleEntry* attackingEntry) override;
    FreezeHelper* Freezable() override { return &_freezeHelper; }

private:
    IBattleUnit* FindTarget() const;
    void TryAttack(float deltaTime);
    void Attack();

    IBattle& _battle;
    const DefenseArgs _defense;
    const std::vector<AttackTypeEnum> _canAttackTypes;
    FreezeHelper _freezeHelper;
    float _attackTimer;
    float _targetSearchTimer = 0;
};

} // namespace Palvo::Battle
