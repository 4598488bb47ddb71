#pragma once

#include "battle/BattleEnumerations.h"
#include "battle/pathfinding/BattleGrid.h"
#include "battle/pathfinding/MinIntervalHeap.h"

#include <cstdint>
#include <vector>

namespace Palvo::Battle {

// A building that stood when a spill began.
struct BattleBuildingCapture {
    BattleBuildingTargetType BuildingType{};
    Footprint OccupiedPositions;
};

// The base when a spill began.
struct BaseCapture {
    std::vector<BattleBuildingCapture> Buildings;
    std::vector<Cell> UnusablePositions;
};

// What each cell costs those who head for one kind of building: the way to the nearest target, walls counted
// as a detour. The margin costs nothing, as the targets do: nobody steps on either.
struct DesireMap {
    std::vector<float> Values;
    std::vector<uint8_t> IsWall;
};

// Computes such maps: it spills from the targets over all ground.
class FloodSpill {
public:
    void Run(BattleDesire desire, const BaseCapture& base, DesireMap& result);

private:
    void Seed(BattleDesire desire, const BaseCapture& base);
    void Spread();
    void SpreadFrom(int32_t place, uint16_t cost, bool isWall);
    // The place that holds the cost of a queued one.
    int32_t Resolve(int32_t place) const;

    std::vector<uint16_t> _costs;
    std::vector<uint8_t> _isWall;
    MinIntervalHeap _queue;
    bool _hasSeedsOutside = false;
};

} // namespace Palvo::Battle
