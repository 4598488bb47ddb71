#pragma once

#include "battle/pathfinding/MinIntervalHeap.h"
#include "battle/pathfinding/SpillField.h"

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

    SpillField _field;
    MinIntervalHeap _queue;
    bool _hasSeedsOutside = false;
};

} // namespace Palvo::Battle
