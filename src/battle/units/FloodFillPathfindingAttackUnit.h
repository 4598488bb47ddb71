#pragma once

#include "battle/pathfinding/IPathfinding.h"
#include "battle/units/AttackUnit.h"

namespace Palvo::Battle {

// An attacker that walks: cell by cell down the map of what it prefers, striking the walls in its way.
class FloodFillPathfindingAttackUnit final : public AttackUnit {
public:
    FloodFillPathfindingAttackUnit(IBattle& battle, Cell gridPosition, TroopTypeEnum troopType,
                                   const TroopUnit& stats, std::string barrackUnitId);

    void Damage(float damageAmount, IBattleEntry* attackingEntry) override;

private:
    void InternalTick(float deltaTime) override;
    void Attack() override;

    PathingUnit Pathing() const { return {GridPosition, _battleDesire, this}; }
    // Where the way down the map ends. Looking draws from the map's generator wherever cells are equal.
    Cell GetPossiblePathEnding() const;
    void AnnounceFirstTarget();

    void Walk(float deltaTime);
    // Chooses the next cell or a target from rest. Returns false if there is no way to go.
    bool LeaveRest();
    void DecideOnArrival();
    // Takes the next cell of the map, or what stands on it as the target.
    void FollowMap();

    bool IsNearPathEnding(Cell pathEnding) const;
    void TryGetBestPositionOrFindTarget(Cell pathEnding);

    IBattleBuilding* FindTarget(Cell around);
    void SetTargetOrWait(IBattleEntry* target);
    void TryAggro(IBattleEntry& entry);

    const BattleDesire _battleDesire;
    const int32_t _rangedUnitMoveFowardChanceModifier;
    bool _hasBeenAdded = false;
    bool _didFindFakeFirstTarget = false;
};

// What a unit with this preference heads for.
BattleDesire BattleDesireFromPreferredTarget(PreferredTargetEnum preferredTarget);

} // namespace Palvo::Battle
