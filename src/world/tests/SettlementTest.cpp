/*
 * Builds settlements from hand-placed lots and looks at the vertices of their ground for paths,
 * and at their cells for what fills the yards. Places are given in cells, counted from a corner of
 * the land.
 */
#include "world/Settlement.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "ui/services/tests/FakeBundles.h"
#include "world/BundleModels.h"
#include "world/Land.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;
using Lots = std::vector<Settlement::Lot>;

struct SettlementTest : testing::Test {
    // The order matters: Timers holds on to Time, and Models is made from Bundles and Timers.
    FakeBundles Bundles;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    BundleModels Models{Bundles, Timers}; // none: only paths are drawn
    Settlement Build(const Lots& lots) { return Settlement::Build(Models, {}, lots); }

    // Whether a path lies within so many cells of a place.
    static bool HasPath(const Settlement& built, float x, float y, float reach) {
        constexpr float half = Land::Cells / 2.f;
        // Vertices are in world units around the middle of the land. On a land of 32 cells, one at
        // x = 0 lies at cell coordinate 16.
        return std::ranges::any_of(built.Ground->Vertices, [&](const MeshVertex& vertex) {
            return std::hypot(vertex.Position[0] / CellSize + half - x,
                              vertex.Position[2] / CellSize + half - y) < reach;
        });
    }
};

TEST_F(SettlementTest, PathsLeadFromEachDoorAroundWhatStandsInTheWay) {
    const Lots lots{{Type::CenterTower, {14, 14}, 3, 0},
                    {Type::House, {20, 15}, 2, 0},
                    {Type::House, {8, 8}, 2, 90},
                    {Type::House, {14, 22}, 2, 180},
                    {Type::Turret, {18, 12}, 2, 0}};
    const Settlement built = Build(lots);
    // The middle of the side that the rotation turns to the front. The tower starts at x = 14 and
    // is 3 wide, so its door is at 15.5; the house turned by 180 has its door on the far side, at
    // y = 22 + 2.
    const std::pair<float, float> doors[] = {{15.5f, 14}, {21, 15}, {8, 9}, {15, 24}};
    for (const auto& [x, y] : doors) EXPECT_TRUE(HasPath(built, x, y, 0.4f)) << x << ',' << y;
    for (const auto& [x, y] : {std::pair(16.f, 0.f), {16.f, 32.f}, {0.f, 16.f}, {32.f, 16.f}})
        EXPECT_TRUE(HasPath(built, x, y, 0.5f)) << "the edge at " << x << ',' << y;
    for (const Settlement::Lot& lot : lots) {
        const float half = float(lot.Size) / 2;
        // A path may touch the outline of a building but not enter it: for a size of 2 the circle
        // reaches 0.9 cells from its middle.
        EXPECT_FALSE(HasPath(built, float(lot.Cell.X) + half, float(lot.Cell.Y) + half, half - 0.1f));
    }
}

TEST_F(SettlementTest, NoPathLeadsThroughAWallOrToNoHall) {
    Lots lots{{Type::CenterTower, {14, 14}, 3, 0}, {Type::House, {2, 2}, 2, 0}};
    // Four runs of ten cells close a square from 10 to 20, with no cell taken twice.
    for (int32_t at = 10; at < 20; ++at)
        for (const GridPosition cell : {GridPosition(at, 10), {20, at}, {30 - at, 20}, {10, 30 - at}})
            lots.push_back({Type::Wall, cell, 1, 0});
    const Settlement closed = Build(lots);
    // The hall still has a path at its door, but it reaches neither the edge nor the house
    // outside.
    EXPECT_TRUE(HasPath(closed, 15.5f, 14, 0.4f));
    EXPECT_FALSE(HasPath(closed, 16, 0, 1));
    EXPECT_FALSE(HasPath(closed, 3, 2, 0.5f));
    EXPECT_TRUE(Build({{Type::House, {2, 2}, 2, 0}}).Ground->Indices.empty());
}

TEST_F(SettlementTest, YardsStayAsTheyAreWhenSomethingIsBuiltElsewhere) {
    const Settlement::Lot turret{Type::Turret, {4, 4}, 2, 0}, house{Type::House, {20, 20}, 2, 0};
    const auto before = Build({house}).Cells, after = Build({house, turret}).Cells;
    // Enough cells for the comparison below to mean something.
    EXPECT_GT(before.size(), 2u);
    EXPECT_TRUE(std::ranges::includes(after, before));
    const GridPosition taken = *before.begin();
    // The turret stands on a cell that was filled before, and that cell must now be free of
    // decoration.
    EXPECT_FALSE(Build({house, {Type::Turret, taken, 1, 0}}).Cells.contains(taken)); // it makes room
}

} // namespace
} // namespace Palvo
