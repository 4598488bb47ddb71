#pragma once

#include "battle/BattleEntities.h"
#include "battle/pathfinding/BattleGrid.h"

#include <memory>
#include <vector>

namespace Palvo::Battle {

// Finds ways over the battle's grid: around buildings, and over walls where that is shorter by far. Its guess
// of the rest of the way is too high for diagonal steps, so the way need not be the cheapest, but it is
// always the same.
class PathFinder {
public:
    PathFinder(const std::vector<std::unique_ptr<IBattleBuilding>>& battleBuildings,
               const std::vector<Cell>& unusablePositions);

    // From the first cell to the last one, both included; empty if there is no way.
    std::vector<Cell> FindPath(Cell start, Cell end);

    void SetCellCost(Cell cell, float cost);

private:
    struct OpenNode {
        uint64_t Rank; // the expected cost, then the order of arrival
        int32_t Place;
        bool operator>(const OpenNode& other) const { return Rank > other.Rank; }
    };
    void Push(int32_t place, float expectedCost);
    bool IsConnected(int32_t start, int32_t end);
    void FindRegions();
    void JoinRegion(int32_t place);

    std::vector<float> _weights;
    // Places between which there is a way have the same number; impassable ones have 0. Empty if unknown.
    std::vector<int32_t> _regions;
    int32_t _lastRegion = 0;

    // Storage of a search.
    std::vector<OpenNode> _open;
    uint32_t _pushed = 0;
    std::vector<float> _costSoFar;
    std::vector<int32_t> _cameFrom;
};

} // namespace Palvo::Battle
