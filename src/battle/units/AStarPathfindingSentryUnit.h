#pragma once

#include "api/records/army/TroopUnit.h"
#include "battle/IBattle.h"
#include "battle/effects/FreezeHelper.h"
#include "battle/pathfinding/IPathfinding.h"

namespace Palvo::Battle {

// A defender that hunts the attackers on the ground.
class AStarPathfindingSentryUnit final : public IBattleUnit {
public:
    AStarPathfindingSentryUnit(IBattle& battle, Cell gridPosition, const TroopUnit& stats);

    void Tick(float deltaTime) override;
    void Damage(float damageAmount, IBattleEntry* attackingEntry) override;
    void Heal(float healAmount) override;
    FreezeHelper* Freezable() override { return &_freezeHelper; }

private:
    PathingUnit Pathing() const { return {GridPosition, BattleDesire::AttackUnit, this}; }
    bool IsInRange(const IBattleEntry& entry) const;
    IBattleUnit* FindTarget() const;
    // Takes a target in range, or else the next cell of the way. Returns false if there is neither.
    bool ChooseTargetOrCell();
    void Wait(float deltaTime);
    void Walk(float deltaTime);
    void TryAttack(float deltaTime);

    IBattle& _battle;
    const float _runningSpeed;
    const float _attackSpeed; // seconds between two attacks; the unit never attacks if it is 0 or less
    const float _attackRange;
    FreezeHelper _freezeHelper;
    float _attackTimer = 0; // runs only while there is something to attack
    bool _isWaiting = false;
    float _waitingCurTime = 0;
};

} // namespace Palvo::Battle
