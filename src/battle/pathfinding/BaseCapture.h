#pragma once

#include "battle/BattleEnumerations.h"
#include "battle/pathfinding/BattleGrid.h"

#include <vector>

namespace Palvo::Battle {

// A building that stood when a map was begun.
struct BattleBuildingCapture {
    BattleBuildingTargetType BuildingType{};
    Footprint OccupiedPositions;
};

// The base when a map was begun.
struct BaseCapture {
    std::vector<BattleBuildingCapture> Buildings;
    std::vector<Cell> UnusablePositions;
};

bool IsTarget(BattleDesire desire, BattleBuildingTargetType buildingType);

// What stands on a cell, for those who head for one kind of building. Walls are broken into like ground, at a
// higher cost.
enum class Standing { Target, Wall, Obstacle, Nothing };

// Calls `use(cell, place, standing)` for each cell that is not open ground, in the agreed order. What comes
// later stands in the place of what came before it.
template <class Use> void LayOut(const BaseCapture& base, BattleDesire desire, Use use) {
    const auto layOut = [&use](Cell cell, Standing standing) {
        if (const auto place = BattleGrid::ActualPlaceOf(cell)) use(cell, *place, standing);
    };
    for (const BattleBuildingCapture& building : base.Buildings) {
        const Standing standing = IsTarget(desire, building.BuildingType) ? Standing::Target
                                  : building.BuildingType == BattleBuildingTargetType::Wall
                                      ? Standing::Wall
                                      : Standing::Obstacle;
        for (const Cell cell : building.OccupiedPositions) layOut(cell, standing);
    }
    for (const Cell cell : base.UnusablePositions) layOut(cell, Standing::Nothing);
}

// What the cells of a base cost: a step costs 1, and 5 more if it enters a wall from outside. These stand for
// what is no sum of steps.
struct SpillCost {
    static constexpr uint16_t Step = 1;
    static constexpr uint16_t EnteringWall = 5;
    static constexpr uint16_t Outside = 0xFFFC; // the margin
    static constexpr uint16_t Blocked = 0xFFFD; // and what is reached only from there
    static constexpr uint16_t Unreached = 0xFFFF;
};

} // namespace Palvo::Battle
