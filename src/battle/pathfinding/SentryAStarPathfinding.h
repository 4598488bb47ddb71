#pragma once

#include "battle/pathfinding/IPathfinding.h"
#include "battle/pathfinding/PathFinder.h"

#include <optional>
#include <unordered_map>

namespace Palvo::Battle {

// Leads the sentries, each along a path of its own to the attacker on the ground that was nearest when it
// asked.
class SentryAStarPathfinding final : public IPathfinding {
public:
    void Setup(IBattle& battle, const std::vector<Cell>& unusablePositions) override;
    void OnBuildingDestroyed(const IBattleBuilding& building) override;
    void Tick(float) override {}
    bool CanGetNextGridPosition(const PathingUnit&) override { return true; }
    // A new path begins with the unit's own cell, which costs the unit a pause.
    Cell GetNextGridPosition(const PathingUnit& pathingUnit) override;
    bool HasTargetInRange(const PathingUnit&, float) override { return false; } // they see for themselves
    void ClaimPosition(const PathingUnit&, Cell) override {}
    void UnclaimAll(const PathingUnit& pathingUnit) override;

private:
    std::vector<Cell> FindPathToAttacker(Cell from);

    IBattle* _battle = nullptr;
    std::optional<PathFinder> _pathFinder;
    std::unordered_map<const IBattleUnit*, std::vector<Cell>> _unitPaths; // the next cell comes last
};

} // namespace Palvo::Battle
