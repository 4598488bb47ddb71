/*
 * Shoots at one attacker until it dies or leaves the range, then looks for another. Tick settles
 * the cases where nothing is fired (battle over, building dead, building frozen), renews the
 * target at intervals and passes the step to TryAttack. That counts the time between shots and
 * calls Attack, which hits at once or queues the hit with the delayed attacks.
 */
#include "battle/buildings/SimpleBattleBuilding.h"

#include <algorithm>

namespace Palvo::Battle {

SimpleBattleBuilding::SimpleBattleBuilding(IBattle& battle, BattleBuildingTargetType buildingType,
                                           const BattleBuildingArgs& args, const DefenseArgs& defense,
                                           std::vector<AttackTypeEnum> canAttackTypes)
    : BattleBuilding(buildingType, args), _battle(battle), _defense(defense),
      _canAttackTypes(std::move(canAttackTypes)), _attackTimer(defense.AttackSpeed) {
    DamagePerAttack = defense.AttackPoints;
    DamageDelay = defense.DelayedDamageTime;
}

void SimpleBattleBuilding::Tick(float deltaTime) {
    if (_battle.BattleState() == BattleState::Finished) return;
    if (State == BattleBuildingState::Dead) {
        // Shots that are already in flight still land after the building is destroyed, whereas a
        // freeze drops them.
        HandleDelayedAttacks(deltaTime);
        return;
    }
    if (!_freezeHelper.TickFreeze(deltaTime)) {
        RemoveAllDelayedAttacks();
        return;
    }
    // Between two searches it goes on with the target that it has, whatever became of it.
    if (!BattleTarget || !BattleTarget->IsAlive() || !IsInDistanceOf(BattleTarget, _defense.AttackRange)) {
        // In steps of 0.25 the timer reaches 1 on the fourth step, and the fifth one searches.
        // This also holds for the first target, as the timer starts at 0.
        if (_targetSearchTimer >= 1) {
            _targetSearchTimer = 0;
            BattleTarget = FindTarget();
        } else {
            _targetSearchTimer += deltaTime;
        }
    }
    if (BattleTarget) TryAttack(deltaTime);
}

IBattleUnit* SimpleBattleBuilding::FindTarget() const {
    // The range is part of the filter because the ranking goes by the corner: the attacker nearest
    // to it could be out of range while another is not.
    return FindNearestAttacker(_battle, GridPosition, [this](const IBattleUnit& unit) {
        return std::find(_canAttackTypes.begin(), _canAttackTypes.end(), unit.ClaimLayer) !=
                   _canAttackTypes.end() &&
               IsInDistanceOf(&unit, _defense.AttackRange);
    });
}

void SimpleBattleBuilding::TryAttack(float deltaTime) {
    _attackTimer += deltaTime;
    const bool canAttack = IsAlive() && IsInDistanceOf(BattleTarget, _defense.AttackRange);
    if (canAttack && _attackTimer >= _defense.AttackSpeed) {
        Attack();
        _attackTimer = 0;
        return;
    }
    HandleDelayedAttacks(deltaTime);
    // Waiting does not save up shots: the timer stays at one full interval, enough to fire once
    // when a target is in range again.
    if (!canAttack) _attackTimer = std::min(_attackTimer, _defense.AttackSpeed);
}

void SimpleBattleBuilding::Attack() {
    OnSuccessfulAttack.Raise();
    // A copy, since BattleTarget may be another one when the shot lands. The entry must still
    // exist then.
    IBattleEntry* target = BattleTarget;
    if (_defense.DelayedDamageTime > 0)
        AddDelayedAttack(_defense.DelayedDamageTime, [this, target] { target->Damage(DamagePerAttack); });
    else
        target->Damage(DamagePerAttack);
}

void SimpleBattleBuilding::Damage(float damageAmount, IBattleEntry* attackingEntry) {
    // The base goes first, so that the state is chosen by the health after the hit and a destroyed
    // building stays Dead.
    BattleBuilding::Damage(damageAmount, attackingEntry);
    if (IsAlive()) State = BattleBuildingState::Damaged;
}

} // namespace Palvo::Battle
