#include "battle/pathfinding/DesireMap.h"

#include <algorithm>
#include <limits>

namespace Palvo::Battle {
namespace {

// All costs are whole numbers far below these two.
constexpr uint16_t Unreached = 0xFFFF;
constexpr uint16_t Blocked = 0xFFFE; // and what is reached only from there
constexpr uint16_t Step = 1;
constexpr uint16_t EnteringWall = 5;

// A place in the margin whose neighbours lie there, too.
constexpr int32_t Nowhere = BattleGrid::PlaceOf({BattleGrid::First - 2, 0});

BattleBuildingTargetType TargetOf(BattleDesire desire) {
    switch (desire) {
    case BattleDesire::Resource:
        return BattleBuildingTargetType::Resource;
    case BattleDesire::Defense:
        return BattleBuildingTargetType::Defense;
    case BattleDesire::GreatHall:
        return BattleBuildingTargetType::GreatHall;
    case BattleDesire::Walls:
        return BattleBuildingTargetType::Wall;
    default:
        return BattleBuildingTargetType::None; // every building but walls
    }
}

float ValueOf(uint16_t cost) {
    if (cost == Unreached) return std::numeric_limits<float>::infinity();
    return cost == Blocked ? std::numeric_limits<float>::max() : float(cost);
}

} // namespace

void FloodSpill::Run(BattleDesire desire, const BaseCapture& base, DesireMap& result) {
    _costs.assign(BattleGrid::PlaceCount, 0);
    _isWall.assign(BattleGrid::PlaceCount, 0);
    for (int32_t x = 0; x < BattleGrid::Size; ++x) {
        const auto column = _costs.begin() + BattleGrid::PlaceOf({x + BattleGrid::First, BattleGrid::First});
        std::fill_n(column, BattleGrid::Size, Unreached);
    }
    Seed(desire, base);
    Spread();
    result.Values.resize(BattleGrid::PlaceCount);
    std::transform(_costs.begin(), _costs.end(), result.Values.begin(), ValueOf);
    std::swap(result.IsWall, _isWall);
}

void FloodSpill::Seed(BattleDesire desire, const BaseCapture& base) {
    _queue.Clear();
    _hasSeedsOutside = false;
    const BattleBuildingTargetType target = TargetOf(desire);
    for (const BattleBuildingCapture& building : base.Buildings) {
        const bool isWall = building.BuildingType == BattleBuildingTargetType::Wall;
        const bool isTarget =
            target == BattleBuildingTargetType::None ? !isWall : building.BuildingType == target;
        const bool isObstacle = isWall && !isTarget; // to be broken into like ground, at a higher cost
        const uint16_t cost = isObstacle ? Unreached : isTarget ? 0 : Blocked;
        for (const Cell cell : building.OccupiedPositions) {
            const auto place = BattleGrid::ActualPlaceOf(cell);
            if (!place) continue;
            _costs[size_t(*place)] = cost;
            _isWall[size_t(*place)] = isObstacle;
            if (isObstacle) continue;
            _hasSeedsOutside |= !BattleGrid::Contains(cell);
            const int32_t from = BattleGrid::IsAtGrid(cell) ? BattleGrid::PlaceOf(cell) : Nowhere;
            _queue.Push({cost, uint16_t(from)});
        }
    }
    for (const Cell cell : base.UnusablePositions)
        if (const auto place = BattleGrid::ActualPlaceOf(cell)) {
            _costs[size_t(*place)] = Blocked;
            _isWall[size_t(*place)] = false;
        }
}

void FloodSpill::Spread() {
    while (_queue.Any()) {
        // A cell spreads what it costs by now, which need not be what it cost when it was queued.
        const int32_t place = _queue.Pop().Place;
        const auto actual = size_t(Resolve(place));
        if (_costs[actual] != Unreached) SpreadFrom(place, _costs[actual], _isWall[actual]);
    }
}

int32_t FloodSpill::Resolve(int32_t place) const {
    return _hasSeedsOutside ? BattleGrid::ActualPlaceOf(BattleGrid::CellAt(place)).value_or(Nowhere) : place;
}

void FloodSpill::SpreadFrom(int32_t place, uint16_t cost, bool isWall) {
    constexpr int32_t column = BattleGrid::Column;
    for (const int32_t way : {-column - 1, -column, -column + 1, -1, 1, column - 1, column, column + 1}) {
        const auto neighbour = size_t(place + way);
        if (_costs[neighbour] != Unreached) continue;
        uint16_t reached = Blocked;
        if (cost != Blocked)
            reached = uint16_t(cost + Step + (_isWall[neighbour] && !isWall ? EnteringWall : 0));
        _costs[neighbour] = reached;
        _queue.Push({reached, uint16_t(neighbour)});
    }
}

} // namespace Palvo::Battle
