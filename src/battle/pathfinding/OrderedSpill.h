#pragma once

#include "battle/pathfinding/BaseCapture.h"
#include "battle/pathfinding/MinIntervalHeap.h"

namespace Palvo::Battle {

// A spill cell by cell, in exactly the order that all who fight the battle agree on. The order decides what a
// wall costs that is reached from inside a wall and from open ground at the same time.
class OrderedSpill {
public:
    void Begin(BattleDesire desire, const BaseCapture& base);
    // Spills until the place is reached. What it costs does not change any more.
    uint16_t CostAt(int32_t place);

private:
    void SpreadNext();
    // The place that holds the cost of a queued one.
    int32_t Resolve(int32_t place) const;

    // By place.
    std::vector<uint16_t> _costs;
    std::vector<uint8_t> _isWall;
    MinIntervalHeap _queue;
    bool _hasSeedsOutside = false;
};

} // namespace Palvo::Battle
