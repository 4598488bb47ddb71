#pragma once

#include "core/GridPosition.h"
#include "core/Vector2.h"
#include "core/Vector3.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ParcelSpawningTypeEnum : int32_t;
}

namespace Palvo::Grid {

// A box along the axes of the world.
struct Bounds {
    Vector3 Center;
    Vector3 Size;
};

// A rectangle on the ground. Its second axis is the depth of the world.
struct Rectangle {
    float X = 0;
    float Y = 0;
    float Width = 0;
    float Height = 0;
};

// A cell of a grid on the ground.
struct Node {
    int32_t Cell = 0;      // its number on the grid
    Vector2 Position;      // of its centre
    GridPosition GridSpot; // its indices
    bool IsUsable = false; // whether something may stand here
    Grid::Bounds Bounds;
    ParcelSpawningTypeEnum SpawnType{}; // of parcels, set by the map
};

// Nodes whose indices begin where the grid does, which may be below 0.
class Node2dArray {
public:
    enum class Dimension { X, Y };

    Node2dArray(GridPosition size, GridPosition first);

    // Throws std::out_of_range for an index that is not valid.
    Node& At(int32_t x, int32_t y);
    const Node& At(int32_t x, int32_t y) const { return const_cast<Node2dArray&>(*this).At(x, y); }
    bool IsIndexValid(int32_t x, int32_t y) const;

    int32_t GetLength(Dimension dimension) const { return Along(_size, dimension); }
    int32_t GetMinimumIndex(Dimension dimension) const { return Along(_first, dimension); }
    int32_t GetApogee(Dimension dimension) const {
        return Along(_first + _size, dimension);
    } // behind the last

    // In the order of their indices, X before Y.
    auto begin() { return _nodes.begin(); }
    auto end() { return _nodes.end(); }
    auto begin() const { return _nodes.begin(); }
    auto end() const { return _nodes.end(); }

private:
    static int32_t Along(GridPosition position, Dimension dimension) {
        return dimension == Dimension::X ? position.X : position.Y;
    }

    GridPosition _size;
    GridPosition _first;
    std::vector<Node> _nodes;
};

// Divides a rectangle of the ground into square nodes, and knows which of them are usable.
class TileGrid {
public:
    explicit TileGrid(const Rectangle& gridRect) : _gridRect(gridRect) {}

    // Makes the nodes, with indices from `startingValue` on along both axes. The node (0, 0) lies in the
    // rectangle's first corner, wherever the indices begin.
    void CreateGrid(GridPosition gridSize, int32_t startingValue, bool defaultNodeIsUsable);

    // The rest needs the nodes, but for AddCheckPoints.
    Node2dArray& Nodes() { return *_nodes; }
    const Node2dArray& Nodes() const { return *_nodes; }
    float NodeSize() const { return _nodeSize; }
    const Rectangle& GridRect() const { return _gridRect; }

    // Null for a number that no node has.
    Node* GetNodeFromCellId(int32_t id);
    // The node under a place, or the nearest at the border. Unless exactly that node is asked for, a usable
    // one near it is preferred.
    Node& FindNodeFromPosition(Vector3 position, bool findExactNode);

    // Outlines of what nothing may stand on: on the line itself, and inside if it is water.
    using CheckPoints = std::vector<Bounds>;
    void AddCheckPoints(const std::vector<std::vector<Vector3>>& checks, bool isWater);
    const std::vector<CheckPoints>& GetCheckPoints() const { return _checkPoints; }
    // Marks those of the nodes that lie on an outline or in water as unusable.
    void NodesUsable(const std::vector<Node*>& checkingNodes) const;
    static bool PolyContainsNode(const CheckPoints& polyPoints, const Node& node);

private:
    void FillGapsBetweenCheckPoints();

    const Rectangle _gridRect;
    float _nodeSize = 0;
    Vector2 _startPos; // of the node (0, 0)
    std::optional<Node2dArray> _nodes;
    std::vector<CheckPoints> _checkPoints;
    std::vector<CheckPoints> _waterCheckPoints;
};

} // namespace Palvo::Grid
