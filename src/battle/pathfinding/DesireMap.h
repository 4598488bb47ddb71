#pragma once

#include "battle/BattleEnumerations.h"
#include "battle/pathfinding/BattleGrid.h"
#include "battle/pathfinding/MinIntervalHeap.h"

#include <cstdint>
#include <utility>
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

// What each cell costs those who head for one kind of building: the steps to the nearest target, a wall counted
// as a detour. Targets cost nothing, as the margin does: nobody steps on either. Infinity stands for a cell that
// cannot be reached.
//
// The map spills from the targets over the ground. A cell never changes once it is reached, so the map spills no
// further than it is read.
class DesireMap {
public:
    void Begin(BattleDesire desire, const BaseCapture& base);
    void Complete();

    float ValueAt(int32_t place) {
        if (_costs[size_t(place)] == Unreached && _queue.Any()) SpillTo(place);
        return _values[size_t(place)];
    }

    // A unit came or left. It makes its cell a little less attractive to others, but never by as much as a step.
    void ChangeWeight(int32_t place, bool isAdded);
    static float WithoutUnit(float value);

private:
    // All costs are whole numbers far below these two.
    static constexpr uint16_t Unreached = 0xFFFF;
    static constexpr uint16_t Blocked = 0xFFFE; // and what is reached only from there

    void Set(int32_t place, uint16_t cost);
    void SpillTo(int32_t place);
    void SpreadNext();
    // The place that holds the cost of a queued one.
    int32_t Resolve(int32_t place) const;

    std::vector<uint16_t> _costs;
    std::vector<uint8_t> _isWall;
    std::vector<float> _values; // the costs with the weights of units
    MinIntervalHeap _queue;
    bool _hasSeedsOutside = false;
    std::vector<std::pair<int32_t, bool>> _waitingWeights; // of cells that are not reached yet
};

} // namespace Palvo::Battle
