#include "battle/pathfinding/DesireMap.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Palvo::Battle {
namespace {

constexpr float UnitWeight = 0.01f;
constexpr float GreatestUnitWeight = 0.99f;

float WithUnit(float value) { return std::min(std::floor(value) + GreatestUnitWeight, value + UnitWeight); }

} // namespace

float DesireMap::WithoutUnit(float value) { return std::max(std::floor(value), value - UnitWeight); }

void DesireMap::Begin(BattleDesire desire, std::shared_ptr<const BaseCapture> base) {
    _desire = desire;
    _base = std::move(base);
    _ordered.reset();
    _waitingWeights.clear();
    for (auto& level : _levels) level.clear();
    _blocked.clear();
    _level = 0;
    _queued = 0;
    _isUnsure.assign(BattleGrid::PlaceCount, false);
    _hasValue.assign(BattleGrid::PlaceCount, false);
    _values.resize(BattleGrid::PlaceCount);
    const bool isSound = _field.LayOut(desire, *_base, [this](Cell cell, uint16_t cost) {
        if (BattleGrid::Contains(cell)) Enqueue(BattleGrid::PlaceOf(cell), cost);
    });
    if (isSound) return;
    // Where buildings overlap, the order can matter everywhere.
    Complete();
    OrderedSpill ordered;
    ordered.Begin(desire, *_base);
    for (int32_t place = 0; place < BattleGrid::PlaceCount; ++place)
        _field.Costs[size_t(place)] = ordered.CostAt(place);
    std::fill(_isUnsure.begin(), _isUnsure.end(), false);
}

float DesireMap::ValueOfSpecial(int32_t place) {
    if (_field.Costs[size_t(place)] == SpillField::Unreached && !IsComplete()) {
        SpillTo(place);
        return LeastValueAt(place);
    }
    switch (_field.Costs[size_t(place)]) {
    case SpillField::Outside:
        return 0;
    case SpillField::Blocked:
        return std::numeric_limits<float>::max();
    default:
        return std::numeric_limits<float>::infinity();
    }
}

void DesireMap::Enqueue(int32_t place, uint16_t cost) {
    if (cost == SpillField::Blocked) {
        _blocked.push_back(uint16_t(place));
    } else {
        _levels[cost % _levels.size()].push_back(uint16_t(place));
        ++_queued;
    }
}

void DesireMap::Complete() {
    while (!IsComplete()) SpreadNext();
}

void DesireMap::SpillTo(int32_t place) {
    while (_field.Costs[size_t(place)] == SpillField::Unreached && !IsComplete()) SpreadNext();
    ApplyWaitingWeights();
}

void DesireMap::SpreadNext() {
    if (_queued == 0) _level = SpillField::Blocked;
    while (_queued > 0 && _levels[_level % _levels.size()].empty()) ++_level;
    std::vector<uint16_t>& places = _queued > 0 ? _levels[_level % _levels.size()] : _blocked;
    if (_queued > 0) --_queued;
    const int32_t place = places.back();
    places.pop_back();
    _field.ForEachUnreachedAround(place, [this, place](int32_t neighbour) { Reach(neighbour, place); });
}

// Reaches a place from one on the current level. Whichever neighbour would reach it first in the agreed order
// is on this level, too.
void DesireMap::Reach(int32_t place, int32_t from) {
    uint16_t cost = SpillField::Blocked;
    if (_level != SpillField::Blocked) {
        cost = _level + SpillField::Step;
        bool isSure = !_isUnsure[size_t(from)];
        const bool isWall = _field.IsWall[size_t(place)];
        if (isWall || !isSure) {
            bool canComeFrom[2] = {}; // open ground, the inside of a wall
            for (const int32_t way : SpillField::Neighbours) {
                const auto neighbour = size_t(place + way);
                if (_field.Costs[neighbour] != _level) continue;
                canComeFrom[_field.IsWall[neighbour]] = true;
                isSure |= !_isUnsure[neighbour];
            }
            if (isWall && canComeFrom[false]) {
                isSure &= !canComeFrom[true];
                if (isSure) cost += SpillField::EnteringWall;
            }
            _isUnsure[size_t(place)] = !isSure;
        }
    }
    _field.Costs[size_t(place)] = cost;
    Enqueue(place, cost);
}

bool DesireMap::MakeSure(int32_t place) {
    if (_field.Costs[size_t(place)] == SpillField::Unreached) SpillTo(place);
    if (!_isUnsure[size_t(place)] || _hasValue[size_t(place)]) return false;
    if (!_ordered) {
        _ordered = std::make_unique<OrderedSpill>();
        _ordered->Begin(_desire, *_base);
    }
    // The rest of this spill goes on from the least cost, on which its reasoning rests.
    _hasValue[size_t(place)] = true;
    _values[size_t(place)] = float(_ordered->CostAt(place));
    ApplyWaitingWeights();
    return true;
}

void DesireMap::ChangeWeight(int32_t place, bool isAdded) {
    if (_field.IsWall[size_t(place)]) return;
    const bool isReached = _field.Costs[size_t(place)] != SpillField::Unreached || IsComplete();
    if (!isReached || (_isUnsure[size_t(place)] && !_hasValue[size_t(place)])) {
        _waitingWeights.emplace_back(place, isAdded);
        return;
    }
    const float value = LeastValueAt(place);
    _values[size_t(place)] = isAdded ? WithUnit(value) : WithoutUnit(value);
    _hasValue[size_t(place)] = true;
}

void DesireMap::ApplyWaitingWeights() {
    if (_waitingWeights.empty()) return;
    for (const auto& [place, isAdded] : std::exchange(_waitingWeights, {})) ChangeWeight(place, isAdded);
}

} // namespace Palvo::Battle
