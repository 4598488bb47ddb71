#pragma once

#include "battle/pathfinding/OrderedSpill.h"

#include <array>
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
        const uint16_t cost = _field.Costs[size_t(place)];
        if (cost >= SpillField::Outside) return ValueOfSpecial(place);
        return _hasValue[size_t(place)] ? _values[size_t(place)] : float(cost);
    }
    // Finds out the value. Returns false if it was known.
    bool MakeSure(int32_t place);

    // A unit came or left. It makes its cell a little less attractive to others, but never by as much as a
    // step.
    void ChangeWeight(int32_t place, bool isAdded);
    static float WithoutUnit(float value);

private:
    bool IsComplete() const { return _queued == 0 && _blocked.empty(); }
    float ValueOfSpecial(int32_t place);
    void Enqueue(int32_t place, uint16_t cost);
    void SpillTo(int32_t place);
    void SpreadNext();
    void Reach(int32_t place, int32_t from);
    void ApplyWaitingWeights();

    BattleDesire _desire{};
    std::shared_ptr<const BaseCapture> _base;
    SpillField _field;              // with the least that a cell can cost
    std::vector<uint8_t> _isUnsure; // whether it can cost more
    // Of those that units stood on, and of the unsure ones that somebody had to know.
    std::vector<uint8_t> _hasValue;
    std::vector<float> _values;
    std::unique_ptr<OrderedSpill> _ordered;

    // The places to spread from, by their costs, of which no two differ by more than the greatest step.
    std::array<std::vector<uint16_t>, 8> _levels;
    uint16_t _level = 0;
    size_t _queued = 0;
    std::vector<uint16_t> _blocked; // come last

    std::vector<std::pair<int32_t, bool>> _waitingWeights; // of places that are not known yet
};

} // namespace Palvo::Battle
