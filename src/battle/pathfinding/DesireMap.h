#pragma once

#include "battle/pathfinding/OrderedSpill.h"
#include "battle/pathfinding/PlaceSet.h"

#include <array>
#include <limits>
#include <memory>
#include <utility>
#include <vector>

namespace Palvo::Battle {

// What each cell costs those who head for one kind of building: the steps to the nearest target, a wall
// counted as a detour. Targets cost nothing, as the margin does: nobody steps on either. Infinity stands for
// a cell that cannot be reached.
//
// The map spills level by level, all cells of one cost at once, and no further than it is read. That is much
// faster than the agreed order, and for nearly all cells the order does not matter. Of the few others, most
// of them inside walls, it knows what they cost at least; where that does not settle a question, the ordered
// spill is run.
class DesireMap {
public:
    void Begin(BattleDesire desire, std::shared_ptr<const BaseCapture> base);
    void Complete();

    float ValueAt(int32_t place) {
        MakeSure(place);
        return LeastValueAt(place);
    }
    // The value, or less if the place is not sure yet.
    float LeastValueAt(int32_t place) {
        if (!IsReached(place)) SpillTo(place);
        return _values[size_t(place)];
    }
    // Finds out the value. Returns false if it was known.
    bool MakeSure(int32_t place);

    // A unit came or left. It makes its cell a little less attractive to others, but never by as much as a
    // step.
    void ChangeWeight(int32_t place, bool isAdded);
    static float WithoutUnit(float value);

private:
    static constexpr float Unreached = std::numeric_limits<float>::infinity();

    bool IsReached(int32_t place) const { return _values[size_t(place)] != Unreached || _isComplete; }
    void SpillTo(int32_t place);
    void SpillLevel();
    void SpillFromObstacles();
    void SetValues(size_t word, uint64_t places, float value);
    void ApplyWaitingWeights();

    BattleDesire _desire{};
    std::shared_ptr<const BaseCapture> _base;

    std::vector<float> _values; // by place
    PlaceSet _unreached;
    PlaceSet _walls, _obstacles;
    PlaceSet _unsure;  // can cost more than the least, on which the rest of the spill goes on
    PlaceSet _guessed; // those of them whose value nobody had to know yet
    std::unique_ptr<OrderedSpill> _ordered;

    // The places to spill from next, by their costs, of which no two differ by more than the greatest step.
    std::array<PlaceSet, 8> _levels;
    size_t _level = 0, _lastLevel = 0;
    bool _isComplete = false;

    std::vector<std::pair<int32_t, bool>> _waitingWeights; // of places that are not known yet
};

} // namespace Palvo::Battle
