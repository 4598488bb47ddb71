/*
 * Joins two pathfindings into one and picks between them by the desire of the unit that asks.
 * Setup, destroyed buildings and Tick go to both, so each stays up to date whichever units are in
 * the battle. Questions and claims of a single unit go to just one of them through For. Setup has
 * to come before the other calls, because the flood maps read the battle that it hands over.
 */
#pragma once

#include "battle/pathfinding/FloodSpillPathfinding.h"
#include "battle/pathfinding/SentryAStarPathfinding.h"

namespace Palvo::Battle {

// The pathfinding of a battle: that of the sentries for those who hunt attackers, that of the maps for all
// others.
class DesirePathfinding final : public IPathfinding {
public:
    // The worker pool serves the flood maps alone.
    explicit DesirePathfinding(WorkerPool* pool) : _attackUnitPathfinding(pool) {}

    void Setup(IBattle& battle, const std::vector<Cell>& unusablePositions) override {
        _attackUnitPathfinding.Setup(battle, unusablePositions);
        _sentryPathfinding.Setup(battle, unusablePositions);
    }
    void OnBuildingDestroyed(const IBattleBuilding& building) override {
        _attackUnitPathfinding.OnBuildingDestroyed(building);
        _sentryPathfinding.OnBuildingDestroyed(building);
    }
    void Tick(float deltaTime) override {
        _attackUnitPathfinding.Tick(deltaTime);
        _sentryPathfinding.Tick(deltaTime);
    }
    bool CanGetNextGridPosition(const PathingUnit& pathingUnit) override {
        return For(pathingUnit).CanGetNextGridPosition(pathingUnit);
    }
    Cell GetNextGridPosition(const PathingUnit& pathingUnit) override {
        return For(pathingUnit).GetNextGridPosition(pathingUnit);
    }
    bool HasTargetInRange(const PathingUnit& pathingUnit, float range) override {
        return For(pathingUnit).HasTargetInRange(pathingUnit, range);
    }
    // The claim is stored in the pathfinding that the desire selects. UnclaimAll must therefore be
    // called with a desire that selects the same one, or the claim stays.
    void ClaimPosition(const PathingUnit& pathingUnit, Cell gridPosition) override {
        For(pathingUnit).ClaimPosition(pathingUnit, gridPosition);
    }
    void UnclaimAll(const PathingUnit& pathingUnit) override { For(pathingUnit).UnclaimAll(pathingUnit); }

private:
    IPathfinding& For(const PathingUnit& pathingUnit) {
        if (pathingUnit.Desire == BattleDesire::AttackUnit) return _sentryPathfinding;
        // Despite the name, this one serves the desires other than AttackUnit.
        return _attackUnitPathfinding;
    }

    SentryAStarPathfinding _sentryPathfinding;
    FloodSpillPathfinding _attackUnitPathfinding;
};

} // namespace Palvo::Battle
