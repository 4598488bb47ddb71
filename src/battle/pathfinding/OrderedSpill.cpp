#include "battle/pathfinding/OrderedSpill.h"

#include <algorithm>
#include <bit>

namespace Palvo::Battle {
namespace {

// Stands for all that lies too far outside to have neighbours on the grid: nothing spreads from there.
constexpr int32_t Nowhere = BattleGrid::PlaceOf({BattleGrid::First - 2, 0});

constexpr uint16_t Last = SpillCost::Unreached - 1; // behind all other costs in the queue

// From a place to those around it, in the order in which they are reached.
constexpr int32_t Neighbours[] = {
    -BattleGrid::Column - 1, -BattleGrid::Column, -BattleGrid::Column + 1, -1, 1,
    BattleGrid::Column - 1,  BattleGrid::Column,  BattleGrid::Column + 1};

} // namespace

void OrderedSpill::Begin(BattleDesire desire, const BaseCapture& base) {
    _queue.Clear();
    _hasSeedsOutside = false;
    _costs.assign(BattleGrid::PlaceCount, SpillCost::Outside);
    _isWall.assign(BattleGrid::PlaceCount, false);
    for (int32_t x = 0; x < BattleGrid::Size; ++x)
        std::fill_n(_costs.begin() + BattleGrid::PlaceOf({x + BattleGrid::First, BattleGrid::First}),
                    BattleGrid::Size, SpillCost::Unreached);
    LayOut(base, desire, [this](Cell cell, int32_t place, Standing standing) {
        const bool isWall = standing == Standing::Wall;
        const uint16_t cost = isWall                         ? SpillCost::Unreached
                              : standing == Standing::Target ? 0
                                                             : SpillCost::Blocked;
        _costs[size_t(place)] = cost;
        _isWall[size_t(place)] = isWall;
        if (isWall || standing == Standing::Nothing) return;
        _hasSeedsOutside |= !BattleGrid::Contains(cell);
        _queue.Push({cost, uint16_t(BattleGrid::IsAtGrid(cell) ? BattleGrid::PlaceOf(cell) : Nowhere)});
    });
}

uint16_t OrderedSpill::CostAt(int32_t place) {
    while (_costs[size_t(place)] == SpillCost::Unreached && _queue.Any()) SpreadNext();
    return _costs[size_t(place)];
}

void OrderedSpill::SpreadNext() {
    // A cell spreads what it costs by now, which need not be what it cost when it was queued.
    const auto [queuedCost, place] = _queue.Pop();
    if (place == Nowhere) return;
    const auto actual = size_t(Resolve(place));
    const uint16_t cost = _costs[actual];
    const bool isWall = _isWall[actual];
    if (cost == SpillCost::Unreached) {
        // A wall was put on it later. All around comes last then, and still counts for the order of the
        // others.
        if (queuedCost == Last) return;
        for (const int32_t column : {-BattleGrid::Column, 0, BattleGrid::Column})
            for (const int32_t row : {-1, 0, 1})
                if (_costs[size_t(place + column + row)] == SpillCost::Unreached)
                    _queue.Push({Last, uint16_t(place + column + row)});
        return;
    }

    // Most places have no neighbour that is not reached yet, or two or three: one look at all is faster than
    // a branch for each.
    const auto bit = [&](size_t i) {
        return unsigned(_costs[size_t(place + Neighbours[i])] == SpillCost::Unreached) << i;
    };
    unsigned unreached = bit(0) | bit(1) | bit(2) | bit(3) | bit(4) | bit(5) | bit(6) | bit(7);
    for (; unreached != 0; unreached &= unreached - 1) {
        const auto neighbour = size_t(place + Neighbours[std::countr_zero(unreached)]);
        const bool isEntered = _isWall[neighbour] && !isWall;
        const auto reached = cost == SpillCost::Blocked
                                 ? cost
                                 : uint16_t(cost + SpillCost::Step + isEntered * SpillCost::EnteringWall);
        _costs[neighbour] = reached;
        _queue.Push({reached, uint16_t(neighbour)});
    }
}

int32_t OrderedSpill::Resolve(int32_t place) const {
    return _hasSeedsOutside ? BattleGrid::ActualPlaceOf(BattleGrid::CellAt(place)).value_or(Nowhere) : place;
}

} // namespace Palvo::Battle
