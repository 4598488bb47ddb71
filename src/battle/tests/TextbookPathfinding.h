/*
 * Gives slow but simple reference versions of two grid searches. SpillDesires spreads costs
 * outward from the buildings through the interval heap, and FindPath runs an A* search over a map
 * of weights with a sorted list. The order in which equal costs are taken can decide the result,
 * so the loops, comparisons and heap moves must keep their order.
 */
#pragma once

#include "battle/pathfinding/DesireMap.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <list>
#include <vector>

// The battle's searches in their plainest form, which the fast ones must agree with to the last cell.
namespace Palvo::Battle::Textbook {

constexpr float Infinity = std::numeric_limits<float>::infinity();
// Finite, so a cell with it counts as reached, yet so large that adding 1 or 5 leaves the float
// unchanged: what spreads from a blocked cell is blocked too.
constexpr float Blocked = std::numeric_limits<float>::max();

template <class T> class Map {
public:
    explicit Map(T value) : _cells(size_t(BattleGrid::Size * BattleGrid::Size), value) {}
    T& operator[](Cell cell) {
        // Cells lie row by row, counted from First. Nothing is checked here, so callers test
        // BattleGrid::Contains first.
        return _cells[size_t(cell.X - BattleGrid::First + BattleGrid::Size * (cell.Y - BattleGrid::First))];
    }

private:
    std::vector<T> _cells;
};

// An interval heap, pair by pair.
class Heap {
public:
    struct Node {
        Cell Position;
        float Cost = 0;
    };
    bool Any() const { return _count > 0; }

    void Push(Node x) {
        // Entry number n goes to pair n / 2, as First if n is even and as Last if it is odd. Pop
        // leaves emptied pairs in place, so a new one is added only when the count outgrows them.
        if (_pairs.size() < size_t(_count / 2 + 1)) _pairs.emplace_back();
        const int i = _count / 2;
        const int p = Parent(i);
        if (_count == 0) {
            _pairs[0].First = x;
        } else if (_count % 2 == 0 && x.Cost > At(p).Last.Cost) {
            // The newcomer is larger than the parent's maximum, so the two change places: the old
            // maximum opens the new pair and the newcomer climbs on the side of the maxima.
            At(i).First = At(p).Last;
            At(p).Last = x;
            BubbleMax(p);
        } else if (_count % 2 == 0) {
            At(i).First = x;
            BubbleMin(i);
        } else if (x.Cost < At(i).First.Cost) {
            At(i).Last = At(i).First;
            At(i).First = x;
            BubbleMin(i);
        } else {
            At(i).Last = x;
            BubbleMax(i);
        }
        ++_count;
    }
    Node Pop() {
        const Node least = At(0).First;
        const int last = (_count - 1) / 2;
        // The last entry fills the gap at the root. With 5 entries it is First of pair 2, with 4
        // it is Last of pair 1. The heap must not be empty.
        At(0).First = _count % 2 == 0 ? At(last).Last : At(last).First;
        --_count;
        SiftDown(0);
        return least;
    }

private:
    // First is the smaller and Last the larger of the two, and both lie between First and Last of
    // the parent pair. With an odd count the final pair has only First.
    struct Pair {
        Node First, Last;
    };
    static int Parent(int i) { return (i + 1) / 2 - 1; }
    Pair& At(int i) { return _pairs[size_t(i)]; }
    void BubbleMin(int i) {
        for (; i > 0 && At(i).First.Cost < At(Parent(i)).First.Cost; i = Parent(i))
            std::swap(At(i).First, At(Parent(i)).First);
    }
    void BubbleMax(int i) {
        for (; i > 0 && At(i).Last.Cost > At(Parent(i)).Last.Cost; i = Parent(i))
            std::swap(At(i).Last, At(Parent(i)).Last);
    }
    void SiftDown(int k) {
        // An entry that came down may exceed its own pair's maximum; swapping them restores the
        // pair before the children are compared.
        if (2 * k + 1 < _count && At(k).First.Cost > At(k).Last.Cost) std::swap(At(k).First, At(k).Last);
        int least = k;
        for (const int child : {2 * k + 1, 2 * k + 2})
            if (2 * child < _count && At(child).First.Cost < At(least).First.Cost) least = child;
        if (least == k) return;
        std::swap(At(k).First, At(least).First);
        SiftDown(least);
    }
    std::vector<Pair> _pairs;
    int _count = 0;
};

inline Map<float> SpillDesires(BattleDesire desire, const BaseCapture& base) {
    Map<float> costs(Infinity);
    Map<char> isWall(false);
    Heap queue;
    for (const BattleBuildingCapture& building : base.Buildings)
        for (const Cell cell : building.OccupiedPositions) {
            const bool isTarget = IsTarget(desire, building.BuildingType);
            isWall[cell] = building.BuildingType == BattleBuildingTargetType::Wall && !isTarget;
            // Walls that are no target stay at Infinity, which marks them as not reached yet, and
            // are not queued. Targets start at 0, other buildings at Blocked, and both are
            // sources.
            costs[cell] = isWall[cell] ? Infinity : isTarget ? 0 : Blocked;
            if (!isWall[cell]) queue.Push({cell, costs[cell]});
        }
    // This comes after the buildings, so an unusable cell is blocked even where a building covers
    // it.
    for (const Cell cell : base.UnusablePositions) {
        costs[cell] = Blocked;
        isWall[cell] = false;
    }
    while (queue.Any()) {
        const Cell from = queue.Pop().Position;
        for (int dx = -1; dx <= 1; ++dx)
            for (int dy = -1; dy <= 1; ++dy) {
                const Cell to = from + Cell(dx, dy);
                // A cell keeps the first cost it gets and is not improved later. The test also
                // skips the cell itself, whose cost is already set.
                if (!BattleGrid::Contains(to) || costs[to] != Infinity) continue;
                costs[to] = costs[from] + 1;
                // Entering a wall from open ground costs 6 in all, going on inside it 1: from a
                // cell of cost 1 the first wall cell gets 7 and the one behind it 8.
                if (isWall[to] && !isWall[from]) costs[to] += 5;
                queue.Push({to, costs[to]});
            }
    }
    return costs;
}

// With a sorted list of open cells.
inline std::vector<Cell> FindPath(Map<float>& weights, Cell start, Cell end) {
    if (start == end) return {start};
    const auto distance = [&](Cell cell) {
        return float(std::abs(cell.X - end.X) + std::abs(cell.Y - end.Y));
    };
    // Zero stands for not reached. The start holds it too and may be entered again, which does no
    // harm to the path, as the walk back stops there.
    Map<float> costSoFar(0);
    Map<Cell> cameFrom({});
    std::list<Heap::Node> open{{start, distance(start)}};
    while (open.front().Position != end) {
        const Cell from = open.front().Position;
        open.pop_front();
        for (int dy = -1; dy <= 1; ++dy)
            for (int dx = -1; dx <= 1; ++dx) {
                const Cell to = from + Cell(dx, dy);
                if (to == from || !BattleGrid::Contains(to) || weights[to] == Infinity) continue;
                const float cost = costSoFar[from] + weights[to] * (dx != 0 && dy != 0 ? 1.41421356f : 1.0f);
                if (costSoFar[to] > 0 && cost >= costSoFar[to]) continue;
                costSoFar[to] = cost;
                cameFrom[to] = from;
                const Heap::Node node{to, cost + distance(to)};
                // The node goes before the first costlier one, so equal costs leave in the order
                // they came. Older entries of an improved cell remain in the list.
                open.insert(std::find_if(open.begin(), open.end(),
                                         [&](const Heap::Node& other) { return node.Cost < other.Cost; }),
                            node);
            }
        // Checked before the loop looks at the front again, which an empty list does not have.
        if (open.empty()) return {};
    }
    std::vector<Cell> path{end};
    while (path.back() != start) path.push_back(cameFrom[path.back()]);
    std::reverse(path.begin(), path.end());
    return path;
}

} // namespace Palvo::Battle::Textbook
