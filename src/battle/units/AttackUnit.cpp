/*
 * Holds the part of an attacker's life that does not depend on how it moves. Tick lets the derived
 * class spend the time through InternalTick and then advances the damage classes. TryAttack,
 * LeaveDeadTarget and Pause are steps for InternalTick to call; the first two call it again
 * themselves, while Pause returns the unused time to its caller.
 */
#include "battle/units/AttackUnit.h"

#include "battle/effects/DamageClass.h"

#include <algorithm>

namespace Palvo::Battle {
namespace {

constexpr float PauseLength = 0.5f;

} // namespace

// The random numbers are seeded from the id, so a unit with the same id draws the same sequence
// again.
AttackUnit::AttackUnit(IBattle& battle, Cell gridPosition, TroopTypeEnum troopType, const TroopUnit& stats,
                       std::string barrackUnitId)
    : _battle(battle), _unitRandom(GetSimpleHash(barrackUnitId)), _runningSpeed(stats.Speed),
      _attackSpeed(stats.HitSpeed), _attackRange(stats.Range), _baseDamage(stats.Damage),
      _targetDeathExtraWaitTimeMinMilliseconds(stats.TargetDeathExtraWaitTimeMinMilliseconds),
      _targetDeathExtraWaitTimeMaxMilliseconds(stats.TargetDeathExtraWaitTimeMaxMilliseconds) {
    GridPosition = NextGridPosition = gridPosition;
    MaxHealth = CurHealth = float(stats.Hp);
    DamagePerAttack = stats.Damage;
    DamageDelay = stats.DamageDelay;
    ClaimLayer = stats.AttackType;
    TroopType = troopType;
    // The string can be moved from here because the seed was taken from it in the initializer
    // list.
    BarrackUnitId = std::move(barrackUnitId);

    const DamageClassFactoryArgs args{.Battle = battle,
                                      .BattleEntry = *this,
                                      .DamageDelayTime = stats.DamageDelay,
                                      .DoTSpeed = stats.DoTSpeed,
                                      .DotLength = stats.DoTLength,
                                      .AoERange = stats.AoERange,
                                      .FreezeDuration = stats.FreezeDuration,
                                      .FreezeType = FreezeType::StandardFreeze};
    for (const DamageClassTypeEnum type : stats.DamageClassTypes)
        DamageClasses.push_back(DamageClassFactory::Create(type, args));
}

void AttackUnit::Tick(float deltaTime) {
    InternalTick(deltaTime);
    // This stays outside InternalTick, which may run several times in one tick; here the damage
    // classes get the time exactly once. They also go on after the unit has died.
    for (const auto& damageClass : DamageClasses) damageClass->Tick(deltaTime);
}

void AttackUnit::Heal(float healAmount) { CurHealth = std::min(CurHealth + healAmount, MaxHealth); }

void AttackUnit::StartEnrage(BuffOperatorEnum buffOperator, float buffValue) {
    // Computed from the base damage, so rage does not pile up: a base of 20 with a multiplier of
    // 1.5 gives 30, however often it starts.
    if (buffOperator == BuffOperatorEnum::Multiplier)
        DamagePerAttack = _baseDamage * buffValue;
    else if (buffOperator == BuffOperatorEnum::Addition)
        DamagePerAttack = _baseDamage + buffValue;
}

void AttackUnit::StopEnrage() { DamagePerAttack = _baseDamage; }

void AttackUnit::SetBattleTarget(IBattleEntry* target) {
    BattleTarget = target;
    // Raised for null as well, so listeners also learn that a target was dropped.
    OnBattleTargetFound.Raise(target);
}

void AttackUnit::StartDamage() {
    for (const auto& damageClass : DamageClasses) damageClass->StartDamage();
}

void AttackUnit::TryAttack() {
    if (State != BattleUnitState::Attacking || _attackSpeed <= 0) State = BattleUnitState::Idle;
    MovementPercentage = 0;
    NextGridPosition = _targetPositionToAttack;
    if (!IsAlive() || !BattleTarget || _attackSpeed <= 0 || _attackTimer < _attackSpeed) return;
    Attack();
    // With an attack speed of 1 and a timer at 1.05, the excess is 0.05. The timer is cleared
    // first, because InternalTick adds the excess to it again.
    const float excess = _attackTimer - _attackSpeed;
    _attackTimer = 0;
    if (excess > 0) InternalTick(excess);
}

void AttackUnit::LeaveDeadTarget(float deltaTime) {
    // TryAttack had pointed this at the target; the reset makes the unit choose its next step
    // anew.
    NextGridPosition = GridPosition;
    SetBattleTarget(nullptr);
    _isWaiting = true;
    if (_targetDeathExtraWaitTimeMinMilliseconds < _targetDeathExtraWaitTimeMaxMilliseconds)
        _waitingCurTime = -0.001f * float(_unitRandom.Next(_targetDeathExtraWaitTimeMinMilliseconds,
                                                           _targetDeathExtraWaitTimeMaxMilliseconds));
    InternalTick(deltaTime);
}

float AttackUnit::Pause(float deltaTime) {
    State = BattleUnitState::Idle;
    _waitingCurTime += deltaTime;
    // A pause that ends exactly on time also returns 0, and the unit goes on with its next tick.
    if (_waitingCurTime < PauseLength) return 0;
    const float excess = _waitingCurTime - PauseLength;
    _waitingCurTime = 0;
    _isWaiting = false;
    return excess;
}

} // namespace Palvo::Battle
