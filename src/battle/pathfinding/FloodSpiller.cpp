/*
 * Turns captures of the base into maps and picks the units' next cells from them. A spill waits as
 * pending, becomes current in Tick, and gets its map at the latest when Map() first hands it out.
 * Initialize and then a Tick must come before any reading: until then CanGetNextGridPosition
 * answers false, while Map() and HasTargetInRange take a current spill for granted. Changes of
 * weight are listed until the map is read and go straight into it afterwards.
 */
#include "battle/pathfinding/FloodSpiller.h"

#include <algorithm>
#include <array>
#include <limits>

namespace Palvo::Battle {
namespace {

constexpr int32_t TieSeed = 46290;
constexpr float RebuildTime = 0.5f;
constexpr float DiagonalSurcharge = 0.41f;

} // namespace

struct FloodSpiller::Spill {
    // The work keeps a bare pointer to this spill, so a spill must stay at its address; only the
    // shared pointers to it move.
    Spill(BattleDesire desire, std::shared_ptr<const BaseCapture> base)
        : Desire(desire), Base(std::move(base)), Ahead([this] {
              Begin(nullptr);
              Map->Complete();
          }) {}

    // In the room of an earlier map, if there is one.
    void Begin(std::unique_ptr<DesireMap> room) {
        Map = room ? std::move(room) : std::make_unique<DesireMap>();
        Map->Begin(Desire, Base);
    }

    const BattleDesire Desire;
    const std::shared_ptr<const BaseCapture> Base;
    std::unique_ptr<DesireMap> Map;
    AheadWork Ahead;
    bool IsRead = false;
    std::vector<std::pair<int32_t, bool>> UnreadWeights; // where units came (true) and left
};

FloodSpiller::FloodSpiller(BattleDesire desire, WorkerPool* pool)
    : _curDesire(desire), _pool(pool), _getNextGridPositionRandom(TieSeed) {}

FloodSpiller::~FloodSpiller() {
    if (_pending) _pending->Ahead.Cancel();
}

void FloodSpiller::Initialize(const std::shared_ptr<const BaseCapture>& base) {
    if (_hasInitializedThisFrame) return;
    _hasInitializedThisFrame = true;
    if (_pending) _pending->Ahead.Cancel();
    // The pool gets a pointer to the work that shares ownership of the whole spill, so a replaced
    // spill lives on while the pool still holds it.
    _pending = std::make_shared<Spill>(_curDesire, base);
    // A base that arrives during the wait replaces the pending spill and starts the wait again.
    _curSpillTaskTime = 0;
    // A map that nobody read will hardly be read next time.
    if (_pool && _current && _current->IsRead)
        AheadWork::RunAhead(*_pool, std::shared_ptr<AheadWork>(_pending, &_pending->Ahead));
}

void FloodSpiller::Tick(float deltaTime) {
    _hasInitializedThisFrame = false;
    if (!_pending) return;
    // The first map is taken over at once. Later ones wait: with steps of 0.2, the third Tick
    // brings the new map in, at 0.6.
    if (_current) {
        _curSpillTaskTime += deltaTime;
        if (_curSpillTaskTime < RebuildTime) return;
        _curSpillTaskTime = 0;
    }
    // An unread spill keeps its map, which may not exist yet or may still be in the pool's hands.
    if (_current && _current->IsRead) _room = std::move(_current->Map);
    _current = std::move(_pending);
}

DesireMap& FloodSpiller::Map() {
    Spill& current = *_current;
    if (!current.IsRead) {
        current.IsRead = true;
        // If the work is called off, the map is only begun here, without Complete(), and takes
        // over the room of an old one.
        if (current.Ahead.Cancel())
            current.Begin(std::move(_room));
        else
            current.Ahead.Finish();
        // Replayed once and in order of arrival, since IsRead now sends further changes straight
        // to the map.
        for (const auto& [place, isAdded] : current.UnreadWeights) current.Map->ChangeWeight(place, isAdded);
    }
    return *current.Map;
}

bool FloodSpiller::CanGetNextGridPosition(Cell cell) {
    if (!_current) return false;
    if (!_pending) return true;
    // Those next to their target wait for the new map.
    const auto place = BattleGrid::ActualPlaceOf(cell);
    return !place || Map().ValueAt(*place) > 1;
}

Cell FloodSpiller::GetNextGridPosition(Cell cell) {
    if (!BattleGrid::IsAtGrid(cell)) return cell;
    DesireMap& map = Map();
    const int32_t place = BattleGrid::PlaceOf(cell);
    std::array<Cell, 9> candidates;
    int count;
    do {
        // Stays the only candidate if all nine values are 0, so the unit does not move.
        candidates[0] = cell;
        count = 1;
        float best = std::numeric_limits<float>::max();
        for (int dx = -1; dx <= 1; ++dx)
            for (int dy = -1; dy <= 1; ++dy) {
                const bool isOwn = dx == 0 && dy == 0;
                float value = map.LeastValueAt(place + dx * BattleGrid::Column + dy);
                if (value == 0) continue; // a target, or outside
                if (isOwn) value = DesireMap::WithoutUnit(value);
                // A straight neighbour at 3.3 thus beats a diagonal one at 3, which counts as
                // 3.41.
                if (dx != 0 && dy != 0) value += DiagonalSurcharge;
                if (value > best) continue;
                // On a tie the own cell throws out the equal ones tried before it, but those tried
                // after it still join the draw.
                if (value < best || isOwn) count = 0;
                best = value;
                candidates[size_t(count++)] = cell + Cell(dx, dy);
            }
        // Those that are worse than the best at least need not be known better.
    } while (std::any_of(candidates.begin(), candidates.begin() + count,
                         [&map](Cell candidate) { return map.MakeSure(BattleGrid::PlaceOf(candidate)); }));
    // A lone candidate draws no number: one draw more or less would shift all later ones of the
    // seeded sequence.
    return count == 1 ? candidates[0] : candidates[size_t(_getNextGridPositionRandom.Next(0, count))];
}

bool FloodSpiller::HasTargetInRange(Cell cell, float range) {
    DesireMap& map = Map();
    const auto isNearTarget = [&](Cell target) {
        return target.Distance(cell) <= range && BattleGrid::Contains(target) &&
               map.ValueAt(BattleGrid::PlaceOf(target)) <= 0;
    };
    // These are the buildings that this map was spilled from, not those of a pending base, so the
    // list and the values belong together.
    const auto& buildings = _current->Base->Buildings;
    return std::any_of(buildings.begin(), buildings.end(), [&](const BattleBuildingCapture& building) {
        const Footprint& cells = building.OccupiedPositions;
        return IsTarget(_curDesire, building.BuildingType) && cells.Distance(cell) <= range &&
               std::any_of(cells.begin(), cells.end(), isNearTarget);
    });
}

void FloodSpiller::ChangeWeight(Cell cell, bool isAdded) {
    const auto place = BattleGrid::ActualPlaceOf(cell);
    if (!place) return;
    // Asking Map() here would force the work on a map that perhaps nobody reads.
    if (_current->IsRead)
        _current->Map->ChangeWeight(*place, isAdded);
    else
        _current->UnreadWeights.emplace_back(*place, isAdded);
}

} // namespace Palvo::Battle
