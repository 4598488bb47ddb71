#include "battle/pathfinding/OrderedSpill.h"

namespace Palvo::Battle {
namespace {

// Stands for all that lies too far outside to have neighbours on the grid: nothing spreads from there.
constexpr int32_t Nowhere = BattleGrid::PlaceOf({BattleGrid::First - 2, 0});

constexpr uint16_t Last = SpillField::Unreached - 1; // behind all other costs in the queue

} // namespace

void OrderedSpill::Begin(BattleDesire desire, const BaseCapture& base) {
    _queue.Clear();
    _hasSeedsOutside = false;
    _field.LayOut(desire, base, [this](Cell cell, uint16_t cost) {
        _hasSeedsOutside |= !BattleGrid::Contains(cell);
        const int32_t place = BattleGrid::IsAtGrid(cell) ? BattleGrid::PlaceOf(cell) : Nowhere;
        _queue.Push({cost, uint16_t(place)});
    });
}

uint16_t OrderedSpill::CostAt(int32_t place) {
    while (_field.Costs[size_t(place)] == SpillField::Unreached && _queue.Any()) SpreadNext();
    return _field.Costs[size_t(place)];
}

void OrderedSpill::SpreadNext() {
    // A cell spreads what it costs by now, which need not be what it cost when it was queued.
    const auto [queuedCost, place] = _queue.Pop();
    if (place == Nowhere) return;
    const auto actual = size_t(Resolve(place));
    const uint16_t cost = _field.Costs[actual];
    const bool isWall = _field.IsWall[actual];
    if (cost == SpillField::Unreached) {
        // A wall was put on it later. All around comes last then, and still counts for the order of the
        // others.
        if (queuedCost == Last) return;
        for (const int32_t column : {-BattleGrid::Column, 0, BattleGrid::Column})
            for (const int32_t row : {-1, 0, 1})
                if (_field.Costs[size_t(place + column + row)] == SpillField::Unreached)
                    _queue.Push({Last, uint16_t(place + column + row)});
        return;
    }

    _field.ForEachUnreachedAround(place, [&](int32_t neighbour) {
        const bool isEntered = _field.IsWall[size_t(neighbour)] && !isWall;
        const auto reached = cost == SpillField::Blocked
                                 ? cost
                                 : uint16_t(cost + SpillField::Step + isEntered * SpillField::EnteringWall);
        _field.Costs[size_t(neighbour)] = reached;
        _queue.Push({reached, uint16_t(neighbour)});
    });
}

int32_t OrderedSpill::Resolve(int32_t place) const {
    return _hasSeedsOutside ? BattleGrid::ActualPlaceOf(BattleGrid::CellAt(place)).value_or(Nowhere) : place;
}

} // namespace Palvo::Battle
