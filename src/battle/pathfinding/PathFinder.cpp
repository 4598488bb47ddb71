/*
 * Searches the grid for a path with a heap of open places, ordered by the cost so far plus a guess
 * of the rest. Before each search, numbered regions of connected places tell whether the end can
 * be reached at all, and the search relies on that answer to terminate. The regions are found when
 * first needed; SetCellCost keeps them up to date or clears them when passability changes. The
 * search arrays are members that each call fills anew, so one finder can run only one search at a
 * time.
 */
#include "battle/pathfinding/PathFinder.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <limits>
#include <stdexcept>
#include <string>
#include <utility>

namespace Palvo::Battle {
namespace {

constexpr float Impassable = std::numeric_limits<float>::infinity();
constexpr float OpenGround = 1;
constexpr float OverWall = 10;
constexpr float Diagonal = 1.41421356f;

// Distance() is what a move adds to a place number: places of one column follow each other, so (1,
// -1) gives Column - 1.
struct Offset {
    int32_t X, Y;
    float Cost;
    constexpr int32_t Distance() const { return X * BattleGrid::Column + Y; }
};
// In the order in which they are tried.
constexpr Offset Moves[] = {{-1, -1, Diagonal}, {0, -1, 1},        {1, -1, Diagonal}, {-1, 0, 1},
                            {1, 0, 1},          {-1, 1, Diagonal}, {0, 1, 1},         {1, 1, Diagonal}};

// Counts a diagonal neighbour as 2, though the step onto open ground there costs about 1.41.
float ManhattanDistance(Cell a, Cell b) { return float(std::abs(a.X - b.X) + std::abs(a.Y - b.Y)); }

} // namespace

PathFinder::PathFinder(const std::vector<std::unique_ptr<IBattleBuilding>>& battleBuildings,
                       const std::vector<Cell>& unusablePositions)
    : _weights(BattleGrid::PlaceCount, Impassable), _costSoFar(BattleGrid::PlaceCount),
      _cameFrom(BattleGrid::PlaceCount) {
    // Whatever lies outside the grid stays impassable, so searches stop at this rim and need no
    // test of bounds.
    for (int32_t x = 0; x < BattleGrid::Size; ++x)
        std::fill_n(_weights.begin() + BattleGrid::PlaceOf({x + BattleGrid::First, BattleGrid::First}),
                    BattleGrid::Size, OpenGround);
    for (const auto& building : battleBuildings)
        for (const Cell cell : building->OccupiedPositions())
            SetCellCost(cell,
                        building->BuildingType == BattleBuildingTargetType::Wall ? OverWall : Impassable);
    // Comes last, so that an unusable cell is impassable even where a wall stands.
    for (const Cell cell : unusablePositions) SetCellCost(cell, Impassable);
}

// Costs must be positive because FindPath reads 0 as not reached. Cells without a place are
// ignored.
void PathFinder::SetCellCost(Cell cell, float cost) {
    if (cost < 1)
        throw std::out_of_range("Argument cost with value " + std::to_string(cost) +
                                " is invalid. The cost of traversing a cell cannot be less than one");
    const auto place = BattleGrid::ActualPlaceOf(cell);
    if (!place) return;
    const float before = std::exchange(_weights[size_t(*place)], cost);
    // Regions depend only on what is passable, so a change from 10 to 1 leaves them as they are.
    if (_regions.empty() || (cost == Impassable) == (before == Impassable)) return;
    // A newly blocked place may cut a region in two, which only a new search of all places can
    // tell.
    if (cost == Impassable)
        _regions.clear();
    else
        JoinRegion(*place);
}

std::vector<Cell> PathFinder::FindPath(Cell start, Cell end) {
    if (start == end) return {start};
    if (!BattleGrid::IsAtGrid(start) || !BattleGrid::Contains(end)) return {};
    const int32_t first = BattleGrid::PlaceOf(start);
    const int32_t last = BattleGrid::PlaceOf(end);
    // Also turns away an impassable end, whose region is 0. The start's own weight does not
    // matter, so a unit can leave a blocked cell.
    if (!IsConnected(first, last)) return {};

    std::fill(_costSoFar.begin(), _costSoFar.end(), 0.0f);
    _open.clear();
    _pushed = 0;
    Push(first, ManhattanDistance(start, end));
    // Has no test for an empty heap: IsConnected has made sure that the end is reached before the
    // heap runs out.
    while (true) {
        const int32_t place = _open.front().Place;
        std::pop_heap(_open.begin(), _open.end(), std::greater());
        _open.pop_back();
        if (place == last) break;
        // A place that became cheaper is in the heap more than once. Its older node then finds the
        // lower cost here and improves nothing.
        const float soFar = _costSoFar[size_t(place)];
        for (const Offset& move : Moves) {
            const auto next = size_t(place + move.Distance());
            if (_weights[next] == Impassable) continue;
            // Only the cell entered is paid for: a wall costs 10 straight on and about 14.14
            // diagonally. The cells beside a diagonal step are not looked at, so paths pass
            // between blocked corners.
            const float cost = soFar + _weights[next] * move.Cost;
            // 0 counts as never reached, that of the start included.
            if (!(cost < _costSoFar[next] || _costSoFar[next] <= 0)) continue;
            _costSoFar[next] = cost;
            _cameFrom[next] = place;
            Push(int32_t(next), cost + ManhattanDistance(BattleGrid::CellAt(int32_t(next)), end));
        }
    }

    std::vector<Cell> path{end};
    // Stops at the start even if the search entered it again and gave it a predecessor.
    for (int32_t place = last; place != first;) {
        place = _cameFrom[size_t(place)];
        path.push_back(BattleGrid::CellAt(place));
    }
    std::reverse(path.begin(), path.end());
    return path;
}

void PathFinder::Push(int32_t place, float expectedCost) {
    // Positive numbers are in the same order as their bits.
    _open.push_back({uint64_t(std::bit_cast<uint32_t>(expectedCost)) << 32 | _pushed++, place});
    std::push_heap(_open.begin(), _open.end(), std::greater());
}

// A search for a way that does not exist would visit the whole grid, and sentries ask for it again and again.
bool PathFinder::IsConnected(int32_t start, int32_t end) {
    if (_regions.empty()) FindRegions();
    const int32_t region = _regions[size_t(end)];
    return region != 0 && std::any_of(std::begin(Moves), std::end(Moves), [&](const Offset& move) {
               return _regions[size_t(start + move.Distance())] == region;
           });
}

void PathFinder::FindRegions() {
    _regions.assign(BattleGrid::PlaceCount, 0);
    std::vector<int32_t> open;
    const auto enter = [&](int32_t place) {
        // A place is marked as it is pushed, so it is pushed only once. Impassable ones keep 0 and
        // are not spread from, which keeps the neighbours within the array.
        if (_weights[size_t(place)] == Impassable || _regions[size_t(place)] != 0) return;
        _regions[size_t(place)] = _lastRegion;
        open.push_back(place);
    };
    for (int32_t place = 0; place < BattleGrid::PlaceCount; ++place) {
        // Counts up for each place, whether or not a region starts there: numbers have gaps but
        // are not shared, and 0 stays free.
        ++_lastRegion;
        enter(place);
        while (!open.empty()) {
            const int32_t from = open.back();
            open.pop_back();
            // These must be the same moves as in FindPath, or its loop could wait for an end it
            // cannot reach.
            for (const Offset& move : Moves) enter(from + move.Distance());
        }
    }
}

// A place that has become passable belongs to the region around it. If it joins several, all are found anew.
void PathFinder::JoinRegion(int32_t place) {
    // Neighbours 0, 7 and 7 give 7; 7 and 9 clear everything; only zeros give a new number.
    int32_t region = 0;
    for (const Offset& move : Moves) {
        const int32_t neighbour = _regions[size_t(place + move.Distance())];
        if (neighbour != 0 && region != 0 && neighbour != region) {
            _regions.clear();
            return;
        }
        if (neighbour != 0) region = neighbour;
    }
    _regions[size_t(place)] = region != 0 ? region : ++_lastRegion;
}

} // namespace Palvo::Battle
