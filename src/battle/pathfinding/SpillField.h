#pragma once

#include "battle/BattleEnumerations.h"
#include "battle/pathfinding/BattleGrid.h"

#include <bit>
#include <cstdint>
#include <functional>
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

// The ground over which costs spill, from the cells of the targets to all others. A step costs 1, and 5 more
// if it enters a wall from outside.
struct SpillField {
    // All other costs are whole numbers far below these.
    static constexpr uint16_t Unreached = 0xFFFF;
    static constexpr uint16_t Blocked = 0xFFFD; // and what is reached only from there
    static constexpr uint16_t Outside = 0xFFFC; // the margin
    static constexpr uint16_t Step = 1;
    static constexpr uint16_t EnteringWall = 5;

    // From a place to those around it, in the order in which they are reached.
    static constexpr int32_t Neighbours[] = {
        -BattleGrid::Column - 1, -BattleGrid::Column, -BattleGrid::Column + 1, -1, 1,
        BattleGrid::Column - 1,  BattleGrid::Column,  BattleGrid::Column + 1};

    // Lays out the base, and names the cells from which the costs spill, in order. Returns whether each cell
    // was laid out once at most, as it is in any sound base.
    bool LayOut(BattleDesire desire, const BaseCapture& base,
                const std::function<void(Cell, uint16_t cost)>& seed);

    // Calls `reach` for each place around this one that is not reached yet.
    template <class Reach> void ForEachUnreachedAround(int32_t place, Reach reach) const {
        // Most places have none, or two or three: one look at all is faster than a branch for each.
        const auto bit = [&](size_t i) {
            return unsigned(Costs[size_t(place + Neighbours[i])] == Unreached) << i;
        };
        unsigned unreached = bit(0) | bit(1) | bit(2) | bit(3) | bit(4) | bit(5) | bit(6) | bit(7);
        for (; unreached != 0; unreached &= unreached - 1)
            reach(place + Neighbours[std::countr_zero(unreached)]);
    }

    // By place.
    std::vector<uint16_t> Costs;
    std::vector<uint8_t> IsWall; // that stands in the way
};

} // namespace Palvo::Battle
