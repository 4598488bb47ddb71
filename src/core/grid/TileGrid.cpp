/*
 * Lays square nodes over a rectangle of the ground and marks those that are blocked by outlines or
 * water. Outlines should be added before CreateGrid, because it ends by filling the gaps between
 * the points known by then. NodesUsable then compares the given nodes with all these boxes and
 * with the water polygons. World positions carry depth in Z, while a node's flat Position carries
 * it in Y.
 */
#include "core/grid/TileGrid.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Palvo::Grid {
namespace {

constexpr float CheckPointSize = 12;
constexpr float GapFillerSize = 12.5f;
// Must stay below twice CheckPointReach, or a node on a line could slip between two boxes. At 15,
// no point of a line is more than about 7.5 from a centre, which is within the reach of 10.
constexpr int GapFillerDistance = 15;
constexpr float CheckPointReach = 10;
constexpr int32_t SearchReach = 8;

Vector3 Cube(float size) { return {size, size, size}; }

float DistanceBetween(Vector3 a, Vector3 b) {
    const Vector3 way = a - b;
    return std::sqrt(way.X * way.X + way.Y * way.Y + way.Z * way.Z);
}

} // namespace

Node2dArray::Node2dArray(GridPosition size, GridPosition first)
    : _size(size), _first(first), _nodes(size_t(size.X) * size_t(size.Y)) {}

bool Node2dArray::IsIndexValid(int32_t x, int32_t y) const {
    const GridPosition end = _first + _size;
    return x >= _first.X && x < end.X && y >= _first.Y && y < end.Y;
}

Node& Node2dArray::At(int32_t x, int32_t y) {
    if (!IsIndexValid(x, y)) throw std::out_of_range("The grid has no node " + GridPosition(x, y).ToString());
    // Y runs fastest. With 4 by 4 nodes from -2 on, (-1, 0) is at 1 * 4 + 2 = 6. CreateGrid counts
    // its spots in the same order.
    return _nodes[size_t(x - _first.X) * size_t(_size.Y) + size_t(y - _first.Y)];
}

void TileGrid::CreateGrid(GridPosition gridSize, int32_t startingValue, bool defaultNodeIsUsable) {
    // The nodes are square, so the width alone decides their size: 100 across 20 nodes gives 5.
    _nodeSize = _gridRect.Width / float(gridSize.X);
    _startPos = {_gridRect.X + _nodeSize * 0.5f, _gridRect.Y + _nodeSize * 0.5f};
    _nodes.emplace(gridSize, GridPosition(startingValue, startingValue));
    GridPosition spot(startingValue, startingValue);
    for (Node& node : *_nodes) {
        node.GridSpot = spot;
        node.Cell = spot.Y + gridSize.Y * spot.X;
        node.Position = {_startPos.X + float(spot.X) * _nodeSize, _startPos.Y + float(spot.Y) * _nodeSize};
        node.Bounds = {{node.Position.X, 0, node.Position.Y}, Cube(_nodeSize)};
        node.IsUsable = defaultNodeIsUsable;
        if (++spot.Y == startingValue + gridSize.Y) spot = {spot.X + 1, startingValue};
    }
    FillGapsBetweenCheckPoints();
}

void TileGrid::FillGapsBetweenCheckPoints() {
    CheckPoints fillers;
    for (const CheckPoints& line : _checkPoints)
        for (size_t i = 1; i < line.size(); ++i) {
            const Vector3 from = line[i - 1].Center, to = line[i].Center;
            const float length = DistanceBetween(from, to);
            // Goes back from the end: a length of 40 puts boxes at 40, 25 and 10. Rounding may
            // start beyond the end, where `to` is taken instead; this also avoids dividing by a
            // length of 0.
            for (int along = int(std::nearbyint(length)); along >= 0; along -= GapFillerDistance) {
                const Vector3 center =
                    float(along) >= length ? to : from + (to - from) * (float(along) / length);
                fillers.push_back({center, Cube(GapFillerSize)});
            }
        }
    // Added after the loop, since growing the list would invalidate the iteration over it.
    _checkPoints.push_back(std::move(fillers));
}

Node* TileGrid::GetNodeFromCellId(int32_t id) {
    const int32_t length = _nodes->GetLength(Node2dArray::Dimension::Y);
    const int32_t first = _nodes->GetMinimumIndex(Node2dArray::Dimension::Y);
    // Cell numbers can be negative, so this must round down. With 4 by 4 nodes from -2 on, cell -7
    // gives floor(-5 / 4) = -2 and y = -7 + 8 = 1; truncation would give x = -1.
    const auto x = int32_t(std::floor(double(int64_t(id) - first) / length));
    const auto y = int32_t(id - int64_t(x) * length);
    return _nodes->IsIndexValid(x, y) ? &_nodes->At(x, y) : nullptr;
}

Node& TileGrid::FindNodeFromPosition(Vector3 position, bool findExactNode) {
    const auto indexOf = [this](float place, float start, Node2dArray::Dimension dimension) {
        // _startPos is a centre, so rounding finds the node whose centre is nearest. Clamping
        // before the cast keeps far places within the range of int32_t.
        return int32_t(std::clamp(std::nearbyint((place - start) / _nodeSize),
                                  float(_nodes->GetMinimumIndex(dimension)),
                                  float(_nodes->GetApogee(dimension) - 1)));
    };
    const int32_t x = indexOf(position.X, _startPos.X, Node2dArray::Dimension::X);
    const int32_t y = indexOf(position.Z, _startPos.Y, Node2dArray::Dimension::Y);
    Node& exact = _nodes->At(x, y);
    if (findExactNode || exact.IsUsable) return exact;
    // The first usable node in index order wins, not the nearest one.
    for (int32_t dx = -SearchReach; dx <= SearchReach; ++dx)
        for (int32_t dy = -SearchReach; dy <= SearchReach; ++dy)
            if (_nodes->IsIndexValid(x + dx, y + dy) && _nodes->At(x + dx, y + dy).IsUsable)
                return _nodes->At(x + dx, y + dy);
    // Nothing usable within reach: the caller gets an unusable node and has to look at IsUsable.
    return exact;
}

void TileGrid::AddCheckPoints(const std::vector<std::vector<Vector3>>& checks, bool isWater) {
    for (const std::vector<Vector3>& points : checks) {
        CheckPoints boxes;
        for (const Vector3& point : points) boxes.push_back({point, Cube(CheckPointSize)});
        // Water goes into both lists, as its outline blocks like any other and its inside blocks
        // too. The copy has to come before the move.
        if (isWater) _waterCheckPoints.push_back(boxes);
        _checkPoints.push_back(std::move(boxes));
    }
}

void TileGrid::NodesUsable(const std::vector<Node*>& checkingNodes) const {
    for (Node* node : checkingNodes) {
        const auto isOnLine = [node](const CheckPoints& line) {
            return std::any_of(line.begin(), line.end(), [node](const Bounds& box) {
                // Nodes lie at height 0, so the height of a check point adds to the distance. The
                // sizes of the boxes play no part.
                return DistanceBetween(box.Center, node->Bounds.Center) < CheckPointReach;
            });
        };
        const auto isInWater = [node](const CheckPoints& outline) {
            return PolyContainsNode(outline, *node);
        };
        if (std::any_of(_checkPoints.begin(), _checkPoints.end(), isOnLine) ||
            std::any_of(_waterCheckPoints.begin(), _waterCheckPoints.end(), isInWater))
            node->IsUsable = false;
    }
}

// Counts the edges that a ray from the node towards greater X crosses; an odd number means inside.
// In a square from 0 to 10, a node at (5, 5) crosses only the edge at X = 10.
bool TileGrid::PolyContainsNode(const CheckPoints& polyPoints, const Node& node) {
    bool isInside = false;
    for (size_t i = 0; i < polyPoints.size(); ++i) {
        const Vector3& corner = polyPoints[i].Center;
        const Vector3& last = polyPoints[(i + polyPoints.size() - 1) % polyPoints.size()].Center;
        // Skips edges that lie wholly on one side of the ray, among them those of constant Z,
        // which would divide by 0 below.
        if ((corner.Z > node.Position.Y) == (last.Z > node.Position.Y)) continue;
        const float crossing =
            (last.X - corner.X) * (node.Position.Y - corner.Z) / (last.Z - corner.Z) + corner.X;
        if (node.Position.X < crossing) isInside = !isInside;
    }
    return isInside;
}

} // namespace Palvo::Grid
