#include "battle/pathfinding/DesireMap.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace Palvo::Battle {
namespace {

constexpr uint16_t Step = 1;
constexpr uint16_t EnteringWall = 5;
constexpr float UnitWeight = 0.01f;
constexpr float GreatestUnitWeight = 0.99f;

constexpr int32_t Column = BattleGrid::Column;
constexpr int32_t Neighbours[] = {-Column - 1, -Column, -Column + 1, -1, 1, Column - 1, Column, Column + 1};

// A place in the margin whose neighbours lie there, too.
constexpr int32_t Nowhere = BattleGrid::PlaceOf({BattleGrid::First - 2, 0});

BattleBuildingTargetType TargetOf(BattleDesire desire) {
    switch (desire) {
    case BattleDesire::Resource: return BattleBuildingTargetType::Resource;
    case BattleDesire::Defense: return BattleBuildingTargetType::Defense;
    case BattleDesire::GreatHall: return BattleBuildingTargetType::GreatHall;
    case BattleDesire::Walls: return BattleBuildingTargetType::Wall;
    default: return BattleBuildingTargetType::None; // every building but walls
    }
}

float WithUnit(float value) { return std::min(std::floor(value) + GreatestUnitWeight, value + UnitWeight); }

} // namespace

float DesireMap::WithoutUnit(float value) { return std::max(std::floor(value), value - UnitWeight); }

void DesireMap::Begin(BattleDesire desire, const BaseCapture& base) {
    _costs.assign(BattleGrid::PlaceCount, 0);
    _values.assign(BattleGrid::PlaceCount, 0);
    _isWall.assign(BattleGrid::PlaceCount, 0);
    for (int32_t x = 0; x < BattleGrid::Size; ++x) {
        const int32_t column = BattleGrid::PlaceOf({x + BattleGrid::First, BattleGrid::First});
        std::fill_n(_costs.begin() + column, BattleGrid::Size, Unreached);
        std::fill_n(_values.begin() + column, BattleGrid::Size, std::numeric_limits<float>::infinity());
    }
    _queue.Clear();
    _hasSeedsOutside = false;
    _waitingWeights.clear();

    const BattleBuildingTargetType target = TargetOf(desire);
    for (const BattleBuildingCapture& building : base.Buildings) {
        const bool isWall = building.BuildingType == BattleBuildingTargetType::Wall;
        const bool isTarget = target == BattleBuildingTargetType::None ? !isWall : building.BuildingType == target;
        const bool isObstacle = isWall && !isTarget; // to be broken into like ground, at a higher cost
        const uint16_t cost = isObstacle ? Unreached : isTarget ? 0 : Blocked;
        for (const Cell cell : building.OccupiedPositions) {
            const auto place = BattleGrid::ActualPlaceOf(cell);
            if (!place) continue;
            Set(*place, cost);
            _isWall[size_t(*place)] = isObstacle;
            if (isObstacle) continue;
            _hasSeedsOutside |= !BattleGrid::Contains(cell);
            const int32_t from = BattleGrid::IsAtGrid(cell) ? BattleGrid::PlaceOf(cell) : Nowhere;
            _queue.Push({cost, uint16_t(from)});
        }
    }
    for (const Cell cell : base.UnusablePositions)
        if (const auto place = BattleGrid::ActualPlaceOf(cell)) {
            Set(*place, Blocked);
            _isWall[size_t(*place)] = false;
        }
}

void DesireMap::Set(int32_t place, uint16_t cost) {
    _costs[size_t(place)] = cost;
    _values[size_t(place)] = cost == Unreached ? std::numeric_limits<float>::infinity()
                             : cost == Blocked ? std::numeric_limits<float>::max()
                                               : float(cost);
}

void DesireMap::Complete() {
    while (_queue.Any()) SpreadNext();
}

void DesireMap::SpillTo(int32_t place) {
    while (_costs[size_t(place)] == Unreached && _queue.Any()) SpreadNext();
    for (const auto& [where, isAdded] : std::exchange(_waitingWeights, {})) ChangeWeight(where, isAdded);
}

void DesireMap::SpreadNext() {
    // A cell spreads what it costs by now, which need not be what it cost when it was queued.
    const int32_t place = _queue.Pop().Place;
    const auto actual = size_t(Resolve(place));
    const uint16_t cost = _costs[actual];
    if (cost == Unreached) return;
    const bool isWall = _isWall[actual];
#pragma GCC unroll 8
    for (const int32_t way : Neighbours) {
        const int32_t neighbour = place + way;
        if (_costs[size_t(neighbour)] != Unreached) continue;
        uint16_t reached = Blocked;
        if (cost != Blocked)
            reached = uint16_t(cost + Step + (_isWall[size_t(neighbour)] && !isWall ? EnteringWall : 0));
        Set(neighbour, reached);
        _queue.Push({reached, uint16_t(neighbour)});
    }
}

int32_t DesireMap::Resolve(int32_t place) const {
    return _hasSeedsOutside ? BattleGrid::ActualPlaceOf(BattleGrid::CellAt(place)).value_or(Nowhere) : place;
}

void DesireMap::ChangeWeight(int32_t place, bool isAdded) {
    if (_isWall[size_t(place)]) return;
    if (_costs[size_t(place)] == Unreached && _queue.Any()) {
        _waitingWeights.emplace_back(place, isAdded);
        return;
    }
    float& value = _values[size_t(place)];
    value = isAdded ? WithUnit(value) : WithoutUnit(value);
}

} // namespace Palvo::Battle
