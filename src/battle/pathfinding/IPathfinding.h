#pragma once

#include "battle/BattleEntities.h"

#include <vector>

namespace Palvo::Battle {

class IBattle;

// Who asks for the way: where it stands, and what it heads for. A probe that only looks where the way ends
// has no unit.
struct PathingUnit {
    Cell GridPosition;
    BattleDesire Desire = BattleDesire::Buildings;
    const IBattleUnit* Unit = nullptr;
};

class IPathfinding {
public:
    virtual ~IPathfinding() = default;

    virtual void Setup(IBattle& battle, const std::vector<Cell>& unusablePositions) = 0;
    virtual void OnBuildingDestroyed(const IBattleBuilding& building) = 0;
    virtual void Tick(float deltaTime) = 0;

    virtual bool CanGetNextGridPosition(const PathingUnit& pathingUnit) = 0;
    // The cell to step to; the unit's own if it should stay.
    virtual Cell GetNextGridPosition(const PathingUnit& pathingUnit) = 0;
    // Whether a cell that the unit heads for is this near.
    virtual bool HasTargetInRange(const PathingUnit& pathingUnit, float range) = 0;
    // The unit stands on this cell now, which the others avoid a little.
    virtual void ClaimPosition(const PathingUnit& pathingUnit, Cell gridPosition) = 0;
    virtual void UnclaimAll(const PathingUnit& pathingUnit) = 0;
};

} // namespace Palvo::Battle
