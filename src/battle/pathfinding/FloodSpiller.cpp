#include "battle/pathfinding/FloodSpiller.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace Palvo::Battle {
namespace {

constexpr int32_t TieSeed = 46290;
constexpr float RebuildTime = 0.5f;
constexpr float UnitWeight = 0.01f;
constexpr float GreatestUnitWeight = 0.99f;
constexpr float DiagonalSurcharge = 0.41f;

float WithoutUnit(float value) { return std::max(std::floor(value), value - UnitWeight); }
float WithUnit(float value) { return std::min(std::floor(value) + GreatestUnitWeight, value + UnitWeight); }

} // namespace

struct FloodSpiller::Spill {
    Spill(BattleDesire desire, std::shared_ptr<const BaseCapture> base)
        : Work([this, desire, base = std::move(base)] {
              thread_local FloodSpill spill; // keeps its storage
              spill.Run(desire, *base, Map);
          }) {}

    DesireMap Map;
    AheadWork Work;
};

FloodSpiller::FloodSpiller(BattleDesire desire, WorkerPool* pool)
    : _curDesire(desire), _pool(pool), _getNextGridPositionRandom(TieSeed) {}

FloodSpiller::~FloodSpiller() {
    if (_pending) _pending->Work.Cancel();
}

void FloodSpiller::Initialize(const std::shared_ptr<const BaseCapture>& base) {
    if (_hasInitializedThisFrame) return;
    _hasInitializedThisFrame = true;
    if (_pending) _pending->Work.Cancel();
    _pending = std::make_shared<Spill>(_curDesire, base);
    _curSpillTaskTime = 0;
    // A map that nobody read will hardly be read next time.
    if (_pool && _isCurrentRead)
        AheadWork::RunAhead(*_pool, std::shared_ptr<AheadWork>(_pending, &_pending->Work));
}

void FloodSpiller::Tick(float deltaTime) {
    _hasInitializedThisFrame = false;
    if (!_pending) return;
    if (_current) {
        _curSpillTaskTime += deltaTime;
        if (_curSpillTaskTime < RebuildTime) return;
        _curSpillTaskTime = 0;
    }
    _current = std::move(_pending);
    _isCurrentRead = false;
    _unreadChanges.clear();
}

DesireMap& FloodSpiller::Map() {
    if (!_isCurrentRead) {
        _current->Work.Finish();
        _isCurrentRead = true;
        for (const WeightChange& change : _unreadChanges) Apply(change, _current->Map);
    }
    return _current->Map;
}

bool FloodSpiller::CanGetNextGridPosition(Cell cell) {
    if (!_current) return false;
    if (!_pending) return true;
    // Those next to their target wait for the new map.
    const auto place = BattleGrid::ActualPlaceOf(cell);
    return !place || Map().Values[size_t(*place)] > 1;
}

Cell FloodSpiller::GetNextGridPosition(Cell cell) {
    if (!BattleGrid::IsAtGrid(cell)) return cell;
    const float* values = &Map().Values[size_t(BattleGrid::PlaceOf(cell))];
    std::array<Cell, 9> candidates{cell};
    int count = 1;
    float best = std::numeric_limits<float>::max();
    for (int dx = -1; dx <= 1; ++dx)
        for (int dy = -1; dy <= 1; ++dy) {
            const bool isOwn = dx == 0 && dy == 0;
            float value = values[dx * BattleGrid::Column + dy];
            if (value == 0) continue; // a target, or outside
            if (isOwn) value = WithoutUnit(value);
            if (dx != 0 && dy != 0) value += DiagonalSurcharge;
            if (value > best) continue;
            if (value < best || isOwn) count = 0;
            best = value;
            candidates[size_t(count++)] = cell + Cell(dx, dy);
        }
    return count == 1 ? candidates[0] : candidates[size_t(_getNextGridPositionRandom.Next(0, count))];
}

void FloodSpiller::ChangeWeight(Cell cell, bool isAdded) {
    const auto place = BattleGrid::ActualPlaceOf(cell);
    if (!place) return;
    if (_isCurrentRead)
        Apply({*place, isAdded}, _current->Map);
    else
        _unreadChanges.push_back({*place, isAdded});
}

void FloodSpiller::Apply(WeightChange change, DesireMap& map) {
    const auto place = size_t(change.Place);
    if (map.IsWall[place]) return;
    float& value = map.Values[place];
    value = change.IsAdded ? WithUnit(value) : WithoutUnit(value);
}

} // namespace Palvo::Battle
