#include "core/grid/TileGrid.h"

#include <gtest/gtest.h>

namespace Palvo::Grid {
namespace {

TEST(TileGrid, LaysOutItsNodes) {
    TileGrid map({0, 0, 80, 80});
    map.CreateGrid({80, 80}, 0, false);
    const Node& node = map.Nodes().At(3, 5);
    EXPECT_EQ(node.Position, Vector2(3.5f, 5.5f));
    EXPECT_EQ(node.Cell, 245);
    EXPECT_EQ(map.GetNodeFromCellId(245), &node);
    EXPECT_EQ(map.GetNodeFromCellId(6400), nullptr);
    EXPECT_EQ(map.GetNodeFromCellId(-1), nullptr);

    TileGrid base({0, 0, 36, 36});
    base.CreateGrid({144, 144}, -8, true);
    EXPECT_FALSE(base.Nodes().IsIndexValid(-9, 0));
    EXPECT_FALSE(base.Nodes().IsIndexValid(136, 0));
    EXPECT_THROW(base.Nodes().At(0, 136), std::out_of_range);
    EXPECT_EQ(base.Nodes().GetApogee(Node2dArray::Dimension::X), 136);
    EXPECT_EQ(base.Nodes().At(-8, -8).Position, Vector2(0.125f - 2, 0.125f - 2));
    EXPECT_EQ(base.Nodes().At(-8, -8).Cell, -1160);
    for (Node& each : base.Nodes()) ASSERT_EQ(base.GetNodeFromCellId(each.Cell), &each);
}

TEST(TileGrid, FindsAUsableNodeNearAPlace) {
    TileGrid grid({0, 0, 80, 80});
    grid.CreateGrid({80, 80}, 0, false);
    const auto find = [&grid](float x, float z, bool isExact = false) {
        return grid.FindNodeFromPosition({x, 0, z}, isExact).GridSpot;
    };
    EXPECT_EQ(find(1e12f, -50), GridPosition(79, 0));
    EXPECT_EQ(find(20.5f, 20.5f), GridPosition(20, 20));
    grid.Nodes().At(29, 20).IsUsable = true;
    EXPECT_EQ(find(20.5f, 20.5f), GridPosition(20, 20)) << "nine nodes are too far";
    grid.Nodes().At(28, 28).IsUsable = true;
    EXPECT_EQ(find(20.5f, 20.5f), GridPosition(28, 28));
    grid.Nodes().At(12, 12).IsUsable = true;
    EXPECT_EQ(find(20.5f, 20.5f), GridPosition(12, 12)) << "the first, not the nearest";
    EXPECT_EQ(find(20.5f, 20.5f, true), GridPosition(20, 20));
}

TEST(TileGrid, KeepsOffOutlinesAndWater) {
    TileGrid grid({0, 0, 100, 100});
    grid.AddCheckPoints({{{0, 0, 0}, {40, 0, 0}}}, false);
    grid.CreateGrid({100, 100}, 0, true);
    std::vector<float> places;
    for (const Bounds& box : grid.GetCheckPoints().back()) places.push_back(box.Center.X);
    EXPECT_EQ(places, (std::vector<float>{40, 25, 10}));

    grid.AddCheckPoints({{{50, 0, 50}, {95, 0, 50}, {95, 0, 95}, {50, 0, 95}}}, true);
    std::vector<Node*> nodes;
    for (Node& node : grid.Nodes()) nodes.push_back(&node);
    grid.NodesUsable(nodes);
    const auto isUsable = [&grid](int x, int y) { return grid.Nodes().At(x, y).IsUsable; };
    EXPECT_FALSE(isUsable(25, 9)) << "9.5 from a filled gap";
    EXPECT_TRUE(isUsable(25, 10));
    EXPECT_FALSE(isUsable(72, 72)) << "in the water";
    EXPECT_TRUE(isUsable(72, 30));
    EXPECT_FALSE(isUsable(44, 50)) << "at its corner";
}

} // namespace
} // namespace Palvo::Grid
