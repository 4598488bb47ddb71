#pragma once

#include "api/records/army/TroopUnit.h"
#include "battle/BattleRandom.h"
#include "battle/IBattle.h"

namespace Palvo::Battle {

// What walking and flying attackers have in common: their health, their rhythm of attacks and pauses, and
// their rage. How they find and reach their targets is up to each.
class AttackUnit : public IBattleUnit {
public:
    void Tick(float deltaTime) final;
    void Heal(float healAmount) final;
    void StartEnrage(BuffOperatorEnum buffOperator, float buffValue) final;
    void StopEnrage() final;

protected:
    AttackUnit(IBattle& battle, Cell gridPosition, TroopTypeEnum troopType, const TroopUnit& stats,
               std::string barrackUnitId);

    // Some of the battle's time: a step, or what is left of one after an arrival, an attack or a pause.
    virtual void InternalTick(float deltaTime) = 0;
    virtual void Attack() = 0;

    void SetBattleTarget(IBattleEntry* target);
    void StartDamage();
    void TryAttack();
    // Leaves a dead target, which costs a pause, and spends the time once more.
    void LeaveDeadTarget(float deltaTime);
    // Returns the time that is left after the pause, or nothing.
    float Pause(float deltaTime);

    IBattle& _battle;
    BattleRandom _unitRandom;
    const float _runningSpeed; // in cells a second
    const float _attackSpeed;  // seconds between two attacks; the unit never attacks if it is 0 or less
    const float _attackRange;
    const float _baseDamage; // without rage
    const int32_t _targetDeathExtraWaitTimeMinMilliseconds;
    const int32_t _targetDeathExtraWaitTimeMaxMilliseconds;

    Cell _targetPositionToAttack;
    float _attackTimer = 0;
    bool _isWaiting = false;
    float _waitingCurTime = 0;
};

} // namespace Palvo::Battle
