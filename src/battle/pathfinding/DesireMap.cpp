/*
 * Works out what each cell costs by spilling outwards from the targets, with whole sets of places
 * handled 64 bits at a time. Begin lays out the base and puts the targets into level 0; reading a
 * place then drives SpillLevel until that place is reached. When the levels run out,
 * SpillFromObstacles blocks what is enclosed. Places whose cost depends on the agreed order are
 * kept as guesses until MakeSure takes their value from an OrderedSpill. Weights of units wait in
 * a list until the value below them is known.
 */
#include "battle/pathfinding/DesireMap.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace Palvo::Battle {
namespace {

constexpr float UnitWeight = 0.01f;
constexpr float GreatestUnitWeight = 0.99f;
constexpr float Blocked = std::numeric_limits<float>::max();

// Two units on a cell of cost 7 make it 7.02, and the cap is 7.99, so the whole part remains the
// cost in steps. Blocked and infinity are too large to be changed by this.
float WithUnit(float value) { return std::min(std::floor(value) + GreatestUnitWeight, value + UnitWeight); }

float ValueOf(uint16_t cost) {
    switch (cost) {
    case SpillCost::Outside:
        return 0;
    case SpillCost::Blocked:
        return Blocked;
    case SpillCost::Unreached:
        return std::numeric_limits<float>::infinity();
    default:
        return cost;
    }
}

// Without the margin.
PlaceSet Ground() {
    PlaceSet ground{};
    for (int32_t x = 0; x < BattleGrid::Size; ++x)
        for (int32_t y = 0; y < BattleGrid::Size; ++y)
            ground.Add(BattleGrid::PlaceOf({x + BattleGrid::First, y + BattleGrid::First}));
    return ground;
}

} // namespace

float DesireMap::WithoutUnit(float value) { return std::max(std::floor(value), value - UnitWeight); }

void DesireMap::Begin(BattleDesire desire, std::shared_ptr<const BaseCapture> base) {
    _desire = desire;
    _base = std::move(base);
    _ordered.reset();
    _waitingWeights.clear();
    static const PlaceSet ground = Ground();
    _unreached = ground;
    _walls = _obstacles = _unsure = _guessed = {};
    _levels = {};
    _level = _lastLevel = 0;
    _isComplete = false;
    // The margin keeps its 0 and so counts as reached; the cells of the grid are set to Unreached
    // below.
    _values.assign(BattleGrid::PlaceCount, 0);
    for (int32_t x = 0; x < BattleGrid::Size; ++x) {
        const int32_t first = BattleGrid::PlaceOf({x + BattleGrid::First, BattleGrid::First});
        std::fill_n(_values.begin() + first, BattleGrid::Size, Unreached);
    }

    bool isSound = true; // each cell holds one thing at most
    LayOut(*_base, desire, [&](Cell cell, int32_t place, Standing standing) {
        // A place is taken if it has left _unreached or is a wall. Walls need their own test
        // because they stay unreached, for the spill to pass through them later. A cell outside of
        // the grid that acts on another place also counts as unsound.
        isSound &= BattleGrid::Contains(cell) && _unreached.Has(place) && !_walls.Has(place);
        if (standing == Standing::Wall) return _walls.Add(place);
        _walls.Remove(place);
        _unreached.Remove(place);
        _values[size_t(place)] = standing == Standing::Target ? 0 : Blocked;
        if (standing == Standing::Target) _levels[0].Add(place);
        if (standing == Standing::Obstacle) _obstacles.Add(place);
    });
    if (isSound) return;
    // Where buildings overlap, the order can matter everywhere.
    OrderedSpill ordered;
    ordered.Begin(desire, *_base);
    for (int32_t place = 0; place < BattleGrid::PlaceCount; ++place)
        _values[size_t(place)] = ValueOf(ordered.CostAt(place));
    // With all values filled in, IsReached holds everywhere and no level is spilled. Nothing is
    // guessed either, so MakeSure leaves these values alone.
    _isComplete = true;
}

void DesireMap::Complete() {
    while (!_isComplete) SpillLevel();
}

void DesireMap::SpillTo(int32_t place) {
    while (!IsReached(place)) SpillLevel();
    ApplyWaitingWeights();
}

void DesireMap::SpillLevel() {
    if (_level > _lastLevel) return SpillFromObstacles();
    // The sets form a ring indexed by cost modulo 8. At level 5 the next cost 6 uses slot 6, and
    // the wall cost 11 uses slot 3. Costs in use span at most 7 levels, so they never share a
    // slot.
    const auto levelAt = [this](size_t level) -> PlaceSet& { return _levels[level % _levels.size()]; };
    const size_t nextCost = _level + SpillCost::Step, wallCost = nextCost + SpillCost::EnteringWall;
    PlaceSet &level = levelAt(_level), &next = levelAt(nextCost), &inWalls = levelAt(wallCost);

    const PlaceSet fromGround = (level - _walls).Widened(), fromWalls = (level & _walls).Widened();
    const bool isSure = (level & _unsure).IsEmpty();
    const PlaceSet fromSure = isSure ? PlaceSet{} : (level - _unsure).Widened();
    uint64_t left = 0, anyCheap = 0, anyDear = 0;
    for (size_t i = 0; i < PlaceSet::WordCount; ++i) {
        const uint64_t reached = (fromGround[i] | fromWalls[i]) & _unreached[i];
        left |= _unreached[i] & ~reached;
        if (reached == 0) continue;
        // What a wall costs that is reached from both sides at once depends on the agreed order.
        const uint64_t entered = reached & _walls[i] & fromGround[i];
        // Sure is what a sure place leads to, except a wall entered from ground and from wall at
        // once. The unsure get the cheaper cost as a lower bound: at level 4 such a wall is given
        // 5, not 10.
        const uint64_t sure = (isSure ? reached : fromSure[i]) & ~(entered & fromWalls[i]);
        const uint64_t dear = entered & sure, cheap = reached & ~dear;
        SetValues(i, cheap, float(nextCost));
        SetValues(i, dear, float(wallCost));
        next[i] |= cheap;
        inWalls[i] |= dear;
        _unreached[i] &= ~reached;
        _unsure[i] |= reached & ~sure;
        _guessed[i] |= reached & ~sure;
        anyCheap |= cheap;
        anyDear |= dear;
    }
    if (anyCheap != 0) _lastLevel = std::max(_lastLevel, nextCost);
    // No maximum is needed, since earlier levels could not record a cost as high as this one.
    if (anyDear != 0) _lastLevel = wallCost;
    _isComplete = left == 0;
    // The slot must be emptied, as it will hold the places of cost _level + 8.
    level = {};
    ++_level;
}

// What nothing but obstacles leads to is blocked like them.
void DesireMap::SpillFromObstacles() {
    // Each call moves one cell further from the obstacles, until a call finds nothing new. Places
    // still unreached then keep infinity.
    const PlaceSet around = _obstacles.Widened();
    uint64_t any = 0;
    for (size_t i = 0; i < PlaceSet::WordCount; ++i) {
        const uint64_t reached = around[i] & _unreached[i];
        SetValues(i, reached, Blocked);
        _obstacles[i] |= reached;
        _unreached[i] &= ~reached;
        any |= reached;
    }
    _isComplete = any == 0;
}

void DesireMap::SetValues(size_t word, uint64_t places, float value) {
    // Takes the lowest set bit and clears it in each round; bit 5 of word 2 is place 133.
    for (; places != 0; places &= places - 1) _values[64 * word + size_t(std::countr_zero(places))] = value;
}

bool DesireMap::MakeSure(int32_t place) {
    // The spill comes first because a place becomes a guess only when it is reached.
    if (!IsReached(place)) SpillTo(place);
    if (!_guessed.Has(place)) return false;
    if (!_ordered) {
        _ordered = std::make_unique<OrderedSpill>();
        _ordered->Begin(_desire, *_base);
    }
    // The mark has to go before the waiting weights are applied, or ChangeWeight would put those
    // of this place back into the list.
    _guessed.Remove(place);
    _values[size_t(place)] = ValueOf(_ordered->CostAt(place));
    ApplyWaitingWeights();
    return true;
}

void DesireMap::ChangeWeight(int32_t place, bool isAdded) {
    if (_walls.Has(place)) return;
    // A weight added to a guess would be lost when MakeSure overwrites the value, so it waits.
    if (!IsReached(place) || _guessed.Has(place)) {
        _waitingWeights.emplace_back(place, isAdded);
        return;
    }
    float& value = _values[size_t(place)];
    value = isAdded ? WithUnit(value) : WithoutUnit(value);
}

void DesireMap::ApplyWaitingWeights() {
    if (_waitingWeights.empty()) return;
    // The list is taken out first because ChangeWeight may append to it during the loop.
    for (const auto& [place, isAdded] : std::exchange(_waitingWeights, {})) ChangeWeight(place, isAdded);
}

} // namespace Palvo::Battle
