/*
 * Lays out the grid on which a spill starts: open ground and walls unreached, targets at 0, other
 * buildings blocked. The caller gets the starting cells through a callback and learns from the
 * result whether the layout was regular.
 */
#include "battle/pathfinding/SpillField.h"

#include <algorithm>

namespace Palvo::Battle {

bool IsTarget(BattleDesire desire, BattleBuildingTargetType buildingType) {
    switch (desire) {
    case BattleDesire::Resource:
        return buildingType == BattleBuildingTargetType::Resource;
    case BattleDesire::Defense:
        return buildingType == BattleBuildingTargetType::Defense;
    case BattleDesire::GreatHall:
        return buildingType == BattleBuildingTargetType::GreatHall;
    case BattleDesire::Walls:
        return buildingType == BattleBuildingTargetType::Wall;
    default:
        // Walls are no target here, so they count as obstacles to break through.
        return buildingType != BattleBuildingTargetType::Wall;
    }
}

bool SpillField::LayOut(BattleDesire desire, const BaseCapture& base,
                        const std::function<void(Cell, uint16_t cost)>& seed) {
    Costs.assign(BattleGrid::PlaceCount, Outside);
    IsWall.assign(BattleGrid::PlaceCount, false);
    for (int32_t x = 0; x < BattleGrid::Size; ++x)
        std::fill_n(Costs.begin() + BattleGrid::PlaceOf({x + BattleGrid::First, BattleGrid::First}),
                    BattleGrid::Size, Unreached);

    bool isSound = true;
    const auto set = [&](Cell cell, uint16_t cost, bool isWall) {
        const auto place = BattleGrid::ActualPlaceOf(cell);
        if (!place) return false;
        // A cell outside the grid or set twice makes the layout unsound, though the later setting
        // still holds. A wall leaves the cost at Unreached, so only IsWall reveals a second
        // setting there.
        isSound &=
            BattleGrid::Contains(cell) && Costs[size_t(*place)] == Unreached && !IsWall[size_t(*place)];
        Costs[size_t(*place)] = cost;
        IsWall[size_t(*place)] = isWall;
        return true;
    };
    for (const BattleBuildingCapture& building : base.Buildings) {
        const bool isTarget = IsTarget(desire, building.BuildingType);
        // Walls are broken into like ground, at a higher cost.
        const bool isObstacle = building.BuildingType == BattleBuildingTargetType::Wall && !isTarget;
        const uint16_t cost = isObstacle ? Unreached : isTarget ? 0 : Blocked;
        // Blocked buildings are seeded as well as targets, in the order of the capture.
        for (const Cell cell : building.OccupiedPositions)
            if (set(cell, cost, isObstacle) && !isObstacle) seed(cell, cost);
    }
    // These are blocked without being seeded.
    for (const Cell cell : base.UnusablePositions) set(cell, Blocked, false);
    return isSound;
}

} // namespace Palvo::Battle
