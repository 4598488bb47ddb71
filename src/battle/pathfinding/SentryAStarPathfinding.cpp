/*
 * Gives each sentry a stored path and hands out one cell per call. A path is followed to its end
 * even if the attacker moves or dies; only then, or after UnclaimAll, is the nearest one looked
 * for again. Setup must come first, since it creates the path finder.
 */
#include "battle/pathfinding/SentryAStarPathfinding.h"

#include "battle/IBattle.h"

#include <algorithm>

namespace Palvo::Battle {

void SentryAStarPathfinding::Setup(IBattle& battle, const std::vector<Cell>& unusablePositions) {
    _battle = &battle;
    _pathFinder.emplace(battle.BattleBuildings(), unusablePositions);
}

void SentryAStarPathfinding::OnBuildingDestroyed(const IBattleBuilding& building) {
    if (building.BuildingType == BattleBuildingTargetType::Wall) return; // it leaves rubble
    for (const Cell cell : building.OccupiedPositions()) _pathFinder->SetCellCost(cell, 1);
}

Cell SentryAStarPathfinding::GetNextGridPosition(const PathingUnit& pathingUnit) {
    std::vector<Cell>& path = _unitPaths[pathingUnit.Unit];
    // An empty result is not remembered as a failure, so the next call searches again.
    if (path.empty()) path = FindPathToAttacker(pathingUnit.GridPosition);
    if (path.empty()) return pathingUnit.GridPosition;
    const Cell next = path.back();
    path.pop_back();
    return next;
}

std::vector<Cell> SentryAStarPathfinding::FindPathToAttacker(Cell from) {
    const IBattleUnit* nearest = nullptr;
    // Of equally near attackers the first in the list wins.
    for (const auto& unit : _battle->AttackingUnits())
        if (unit->IsAlive() && unit->ClaimLayer == AttackTypeEnum::Ground &&
            (!nearest || unit->GridPosition.Distance(from) < nearest->GridPosition.Distance(from)))
            nearest = unit.get();
    if (!nearest) return {};
    std::vector<Cell> path = _pathFinder->FindPath(from, nearest->GridPosition);
    // Turned round so that each step can be taken cheaply off the back.
    std::reverse(path.begin(), path.end());
    return path;
}

void SentryAStarPathfinding::UnclaimAll(const PathingUnit& pathingUnit) {
    _unitPaths.erase(pathingUnit.Unit);
}

} // namespace Palvo::Battle
