/*
 * Runs a defending unit that stands, walks or strikes as its surroundings allow. A tick goes to
 * one of three branches: a pause, an attack on a living target in range, or a walk along the path
 * from the battle's pathfinding. When a branch finishes within the tick, it passes the unused time
 * back to Tick, so the unit's pace does not depend on the length of a step.
 */
#include "battle/units/AStarPathfindingSentryUnit.h"

#include "battle/effects/DamageClass.h"

#include <algorithm>

namespace Palvo::Battle {

AStarPathfindingSentryUnit::AStarPathfindingSentryUnit(IBattle& battle, Cell gridPosition,
                                                       const TroopUnit& stats)
    : _battle(battle), _runningSpeed(stats.Speed), _attackSpeed(stats.HitSpeed), _attackRange(stats.Range) {
    GridPosition = NextGridPosition = gridPosition;
    MaxHealth = CurHealth = float(stats.Hp);
    DamagePerAttack = stats.Damage;
    DamageClasses.push_back(DamageClassFactory::CreateHitWithAggro(*this));
}

void AStarPathfindingSentryUnit::Tick(float deltaTime) {
    if (_battle.BattleState() == BattleState::Finished) {
        if (State != BattleUnitState::Dead) State = BattleUnitState::Idle;
        return;
    }
    if (!IsAlive()) {
        State = BattleUnitState::Dead;
        return;
    }
    // A false result ends the tick, so neither the pause, the attack nor the walk moves on.
    if (!_freezeHelper.TickFreeze(deltaTime)) return;

    if (_isWaiting) {
        Wait(deltaTime);
    } else if (BattleTarget && BattleTarget->IsAlive() && IsInRange(*BattleTarget)) {
        TryAttack(deltaTime);
    } else {
        BattleTarget = nullptr;
        Walk(deltaTime);
    }
}

void AStarPathfindingSentryUnit::Wait(float deltaTime) {
    constexpr float pauseLength = 0.5f;
    State = BattleUnitState::Idle;
    _waitingCurTime += deltaTime;
    if (_waitingCurTime < pauseLength) return;
    // With 0.48 seconds waited and a tick of 0.1, 0.08 are left for the next decision.
    const float rest = _waitingCurTime - pauseLength;
    _waitingCurTime = 0;
    _isWaiting = false;
    if (rest > 0) Tick(rest);
}

void AStarPathfindingSentryUnit::TryAttack(float deltaTime) {
    if (State != BattleUnitState::Attacking) State = BattleUnitState::Idle;
    NextGridPosition = BattleTarget->GridPosition;
    MovementPercentage = 0;
    _attackTimer += deltaTime;
    // The test for 0 also keeps the code below from calling Tick with the same rest forever.
    if (_attackSpeed <= 0 || _attackTimer < _attackSpeed) return;

    State = BattleUnitState::Attacking;
    for (const auto& damageClass : DamageClasses) damageClass->StartDamage();
    OnSuccessfulAttack.Raise();

    const float rest = _attackTimer - _attackSpeed;
    // Reset before Tick, which counts the rest again: at 1.05 of 1 second the next attack starts
    // with 0.05.
    _attackTimer = 0;
    if (rest > 0) Tick(rest);
}

void AStarPathfindingSentryUnit::Walk(float deltaTime) {
    if (NextGridPosition == GridPosition) {
        if (!ChooseTargetOrCell()) _isWaiting = true;
        if (_isWaiting || BattleTarget) {
            // No time has been spent yet, so Tick gets the full amount. It takes the branch for
            // the pause or the attack and does not return here with the same time.
            Tick(deltaTime);
            return;
        }
    }
    State = BattleUnitState::Running;
    MovementPercentage += _runningSpeed * deltaTime;
    if (MovementPercentage < 1) return;

    MovementPercentage -= 1;
    GridPosition = NextGridPosition;
    if (!ChooseTargetOrCell()) _isWaiting = true;

    // Turns the surplus of the step back into seconds: at speed 2, a progress of 1.1 leaves 0.05
    // seconds. The progress is then cleared, or the surplus would count twice.
    const float rest = MovementPercentage / _runningSpeed;
    MovementPercentage = 0;
    if (rest > 0) Tick(rest);
}

bool AStarPathfindingSentryUnit::ChooseTargetOrCell() {
    BattleTarget = FindTarget();
    if (BattleTarget) {
        // A unit that stops to fight gives up its claims in the pathfinding.
        _battle.Pathfinding().UnclaimAll(Pathing());
        return true;
    }
    const Cell next = _battle.Pathfinding().GetNextGridPosition(Pathing());
    // The unit's own cell as the answer means there is no step to take, and the caller starts a
    // pause.
    if (next == GridPosition) return false;
    NextGridPosition = next;
    return true;
}

bool AStarPathfindingSentryUnit::IsInRange(const IBattleEntry& entry) const {
    return entry.GridPosition.Distance(GridPosition) <= _attackRange;
}

// The weakest attacker on the ground in range.
IBattleUnit* AStarPathfindingSentryUnit::FindTarget() const {
    // Of attackers with equal health the first in the battle's list is kept, since only a lower
    // value replaces it.
    IBattleUnit* target = nullptr;
    for (const auto& unit : _battle.AttackingUnits())
        if (unit->IsAlive() && unit->ClaimLayer == AttackTypeEnum::Ground && IsInRange(*unit) &&
            (!target || unit->CurHealth < target->CurHealth))
            target = unit.get();
    return target;
}

void AStarPathfindingSentryUnit::Damage(float damageAmount, IBattleEntry*) {
    CurHealth -= damageAmount;
    // Listeners are told before the state turns to Dead, even when this damage kills.
    OnDamageTaken.Raise();
    if (CurHealth > 0) return;
    State = BattleUnitState::Dead;
    _battle.Pathfinding().UnclaimAll(Pathing());
    BattleTarget = nullptr;
}

void AStarPathfindingSentryUnit::Heal(float healAmount) {
    CurHealth = std::min(CurHealth + healAmount, MaxHealth);
}

} // namespace Palvo::Battle
