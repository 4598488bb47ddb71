/*
 * Fires shells at ground attackers that are in range but outside an inner radius, and damages each
 * ground attacker near the cell of impact. Tick lands the shells that are due, then BattleTick
 * checks or replaces the target and TryAttack fires once the timer is full. FindTarget picks a
 * candidate by distance, and SetupNewTarget keeps it only if it is in range.
 */
#include "battle/buildings/SplashDamageBattleBuilding.h"

namespace Palvo::Battle {

SplashDamageBattleBuilding::SplashDamageBattleBuilding(IBattle& battle, const BattleBuildingArgs& args,
                                                       const DefenseArgs& defense, float splashRadius,
                                                       float immuneRadius)
    : BattleBuilding(BattleBuildingTargetType::Defense, args), _battle(battle), _defense(defense),
      _splashRadius(splashRadius), _immuneRadius(immuneRadius),
      _attackTimer(defense.AttackPoints) { // the damage, not the time: so all battles are fought
    DamagePerAttack = defense.AttackPoints;
    DamageDelay = defense.DelayedDamageTime;
}

void SplashDamageBattleBuilding::Tick(float deltaTime) {
    // Comes before the checks for death and freeze, so shells in flight land in spite of both.
    HandleDelayedAttacks(deltaTime);
    if (State == BattleBuildingState::Dead) return;
    if (_freezeHelper.TickFreeze(deltaTime)) BattleTick(deltaTime);
}

void SplashDamageBattleBuilding::BattleTick(float deltaTime) {
    if (!BattleTarget || !BattleTarget->IsAlive()) SetupNewTarget();
    _attackTimer += deltaTime; // without bound as long as there is no target
    if (!BattleTarget) return;
    float distance;
    // The left call fills in the distance that the right side reads, so the two cannot be swapped.
    if (IsInDistanceOf(BattleTarget, _defense.AttackRange, distance) && distance > _immuneRadius) {
        TryAttack();
    } else {
        BattleTarget = nullptr;
        // Repeats at most once: a newly found target has no cell of the building within the inner
        // radius and is in range, so it passes both checks, and without one the method returns.
        BattleTick(deltaTime);
    }
}

void SplashDamageBattleBuilding::SetupNewTarget() {
    BattleTarget = FindTarget();
    if (IsInDistanceOf(BattleTarget, _defense.AttackRange))
        OnBattleTargetFound.Raise(BattleTarget);
    else
        BattleTarget = nullptr;
}

// The nearest that is not too near, even if it is out of range.
IBattleUnit* SplashDamageBattleBuilding::FindTarget() const {
    IBattleUnit* nearest = nullptr;
    float best = 0;
    for (const auto& unit : _battle.AttackingUnits()) {
        if (unit->ClaimLayer != AttackTypeEnum::Ground || !unit->IsAlive()) continue;
        const float distance = GridPosition.Distance(unit->GridPosition);
        // At equal distance the earlier unit in the list stays.
        if ((nearest && !(distance < best)) || IsInDistanceOf(unit.get(), _immuneRadius)) continue;
        nearest = unit.get();
        best = distance;
    }
    return nearest;
}

void SplashDamageBattleBuilding::TryAttack() {
    if (!IsAlive() || _attackTimer < _defense.AttackSpeed) return;
    OnSuccessfulAttack.Raise();
    // The cell is fixed when the shell is fired, so a target that walks on can escape it.
    const Cell impact = BattleTarget->GridPosition;
    if (_defense.DelayedDamageTime > 0)
        AddDelayedAttack(_defense.DelayedDamageTime, [this, impact] { Splash(impact); });
    else
        Splash(impact);
    // Surplus time is dropped: with an interval of 3 and a timer at 10, one shell is fired, not
    // three.
    _attackTimer = 0;
}

void SplashDamageBattleBuilding::Splash(Cell impact) {
    for (const auto& unit : _battle.AttackingUnits())
        if (unit->ClaimLayer == AttackTypeEnum::Ground &&
            unit->GridPosition.Distance(impact) <= _splashRadius)
            unit->Damage(DamagePerAttack);
}

} // namespace Palvo::Battle
