/*
 * Moves an attacker through the air without using the pathfinding. InternalTick picks a target
 * once and keeps it until it dies; out of range the unit flies cell by cell towards it, and in
 * range it attacks. A dead target or a failed search leads to a pause, after which the search
 * starts again. Time left over from an arrival, an attack or a pause goes back into InternalTick.
 */
#include "battle/units/DragonAttackUnit.h"

#include "battle/effects/DamageClass.h"

#include <algorithm>
#include <utility>

namespace Palvo::Battle {
namespace {

BattleBuildingTargetType TargetTypeOf(PreferredTargetEnum preferredTarget) {
    switch (preferredTarget) {
    case PreferredTargetEnum::Resource:
        return BattleBuildingTargetType::Resource;
    case PreferredTargetEnum::Defense:
        return BattleBuildingTargetType::Defense;
    default:
        return BattleBuildingTargetType::Wall; // which is no target: all others are equal
    }
}

} // namespace

DragonAttackUnit::DragonAttackUnit(IBattle& battle, Cell gridPosition, TroopTypeEnum troopType,
                                   const TroopUnit& stats, std::string barrackUnitId)
    : AttackUnit(battle, gridPosition, troopType, stats, std::move(barrackUnitId)),
      _preferredTarget(stats.PreferredTarget) {}

void DragonAttackUnit::InternalTick(float deltaTime) {
    if (_battle.BattleState() == BattleState::Finished) {
        if (State != BattleUnitState::Dead) State = BattleUnitState::Idle;
        return;
    }
    if (State == BattleUnitState::Dead) return;
    // The timer runs during flight and pauses too, so a unit that arrives after a long way can
    // strike at once.
    if (_attackTimer < _attackSpeed) _attackTimer += deltaTime;

    if (_isWaiting) {
        if (const float rest = Pause(deltaTime); rest > 0) {
            InternalTick(rest);
            // The inner call has already capped the timer.
            return;
        }
    } else {
        if (BattleTarget && !BattleTarget->IsAlive()) {
            LeaveDeadTarget(deltaTime);
            return;
        }
        if (!BattleTarget) FindTarget();
        if (!BattleTarget) {
            _isWaiting = true;
            // The time has not been used yet; the second call spends it on the pause.
            InternalTick(deltaTime);
        } else if (_targetPositionToAttack.Distance(GridPosition) <= _attackRange) {
            TryAttack();
        } else {
            Fly(deltaTime);
        }
    }
    // Cuts off what ran over during flight or a pause. Otherwise TryAttack would hand out that
    // time again as excess.
    _attackTimer = std::min(_attackTimer, _attackSpeed);
}

// The nearest building that is no wall. Those of the preferred type come after all others.
void DragonAttackUnit::FindTarget() {
    IBattleBuilding* target = nullptr;
    std::pair<bool, float> best;
    const BattleBuildingTargetType preferred = TargetTypeOf(_preferredTarget);
    for (const auto& building : _battle.BattleBuildings()) {
        if (!building->IsAlive() || building->BuildingType == BattleBuildingTargetType::Wall) continue;
        const std::pair rank(building->BuildingType == preferred,
                             building->OccupiedPositions().Distance(GridPosition));
        // The pair compares the flag first and the distance second, and false sorts before true:
        // another building at distance 9 beats a preferred one at distance 2. On a tie the first
        // one met stays.
        if (target && !(rank < best)) continue;
        target = building.get();
        best = rank;
    }
    // For preferences that the enum places after Walls the result is dropped, and the unit pauses
    // instead.
    if (_preferredTarget > PreferredTargetEnum::Walls) target = nullptr;
    SetBattleTarget(target);
    // Range and flight are measured to this cell of the building, not to its GridPosition.
    _targetPositionToAttack = target ? target->OccupiedPositions().Nearest(GridPosition) : GridPosition;
}

void DragonAttackUnit::Fly(float deltaTime) {
    if (NextGridPosition == GridPosition)
        NextGridPosition = Cell::MoveTowards(GridPosition, _targetPositionToAttack, 1);
    State = BattleUnitState::Running;
    MovementPercentage += _runningSpeed * deltaTime;
    if (MovementPercentage < 1) return;

    State = BattleUnitState::Idle;
    GridPosition = NextGridPosition;
    // At speed 4, a progress of 1.1 leaves 0.025 seconds. The division is reached only with a
    // positive speed, as progress starts at 0 and could not grow to 1 otherwise.
    const float rest = (MovementPercentage - 1) / _runningSpeed;
    MovementPercentage = 0;
    if (rest > 0) InternalTick(rest);
}

void DragonAttackUnit::Attack() {
    // Listeners hear of the attack before the damage starts.
    OnSuccessfulAttack.Raise();
    State = BattleUnitState::Attacking;
    StartDamage();
}

void DragonAttackUnit::Damage(float damageAmount, IBattleEntry*) {
    CurHealth -= damageAmount;
    OnDamageTaken.Raise();
    if (CurHealth > 0) return;
    // Sets the state that makes InternalTick return early from now on. There are no claims to give
    // up, since this unit makes none.
    State = BattleUnitState::Dead;
    SetBattleTarget(nullptr);
}

} // namespace Palvo::Battle
