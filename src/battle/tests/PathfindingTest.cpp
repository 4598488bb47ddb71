/*
 * Compares the fast DesireMap and PathFinder with plain textbook versions, on random bases and
 * cell by cell. Both sides start from the same BaseCapture, and changes made later have to be made
 * on both. Two smaller tests fix how units weigh on a cell and how cells outside the grid are
 * numbered.
 */
#include "battle/pathfinding/PathFinder.h"
#include "battle/tests/BattleBases.h"
#include "battle/tests/TextbookPathfinding.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace Palvo::Battle {
namespace {

template <class Use> void ForEachCell(Use use) {
    for (int32_t x = 0; x < BattleGrid::Size; ++x)
        for (int32_t y = 0; y < BattleGrid::Size; ++y)
            use(Cell(x + BattleGrid::First, y + BattleGrid::First));
}

TEST(DesireMap, IsThatOfTheTextbook) {
    for (unsigned seed = 1; seed <= 20; ++seed) {
        // 0, 200, 400 or 600 tries at scattered walls, so that both open and crowded bases occur.
        BaseCapture capture = Capture(MakeBase(seed, int(seed % 4) * 200));
        // Only the corner moves, the size stays. These two bases break the rule that each cell is
        // laid out at most once and inside the grid, and the map has to give the textbook's values
        // even so.
        if (seed == 19) capture.Buildings[3].OccupiedPositions.Corner = {60, 60};  // on top of others
        if (seed == 20) capture.Buildings[3].OccupiedPositions.Corner = {-12, 60}; // far out of the grid
        const auto base = std::make_shared<const BaseCapture>(std::move(capture));
        for (const BattleDesire desire :
             {BattleDesire::Buildings, BattleDesire::Resource, BattleDesire::Defense, BattleDesire::Walls,
              BattleDesire::GreatHall}) {
            Textbook::Map<float> expected = Textbook::SpillDesires(desire, *base);
            DesireMap map;
            map.Begin(desire, base);
            // From near to far with some disorder, since the map grows while it is read.
            std::vector<Cell> cells;
            ForEachCell([&cells](Cell cell) { cells.push_back(cell); });
            std::shuffle(cells.begin(), cells.end(), std::minstd_rand(seed));
            // Sorts by bands of 16 in cost only. Being stable, it keeps the shuffled order within
            // a band.
            std::stable_sort(cells.begin(), cells.end(), [&](Cell a, Cell b) {
                return std::floor(expected[a] / 16) < std::floor(expected[b] / 16);
            });
            // Reading a value may make the map grow, so the order of the cells is part of the
            // test.
            const auto isWrong = [&](Cell cell) {
                return map.ValueAt(BattleGrid::PlaceOf(cell)) != expected[cell];
            };
            const auto differences = std::count_if(cells.begin(), cells.end(), isWrong);
            EXPECT_EQ(differences, 0) << "seed " << seed << ", desire " << ToString(desire);
        }
    }
}

TEST(DesireMap, RemembersUnitsOnCellsThatNobodyHasReadYet) {
    DesireMap map;
    map.Begin(BattleDesire::Buildings,
              std::make_shared<const BaseCapture>(
                  BaseCapture{.Buildings = {{BattleBuildingTargetType::Defense, {{60, 60}, 2}}}}));
    // The building covers x = 60 and 61, and 70 - 61 is 9.
    const int32_t place = BattleGrid::PlaceOf({70, 60}); // nine steps from the nearest cell of the building
    // Each unit adds 0.01. 200 of them would add 2, but the sum stops at 0.99.
    for (int i = 0; i < 200; ++i) map.ChangeWeight(place, true);
    EXPECT_EQ(map.ValueAt(place), 9.99f) << "a crowd never weighs as much as a step";
    // The count beyond the limit is not remembered: 199 units would still give 9.99, but one that
    // leaves lowers the value to 9.98.
    map.ChangeWeight(place, false);
    EXPECT_EQ(map.ValueAt(place), 9.99f - 0.01f);
}

TEST(PathFinder, IsThatOfTheTextbook) {
    std::minstd_rand random(7);
    // Any cell of the grid, from -8 to 135, including those inside buildings.
    const auto anyCell = [&] { return Cell(int32_t(random() % 144) - 8, int32_t(random() % 144) - 8); };
    int found = 0;
    for (unsigned seed = 1; seed <= 10; ++seed) {
        IBattle::Buildings buildings = MakeBase(seed);
        const BaseCapture base = Capture(buildings);
        // One finder for all ten paths of a base, so that what it keeps from one search must not
        // spoil the next.
        PathFinder finder(buildings, base.UnusablePositions);
        Textbook::Map<float> weights(1);
        for (const BattleBuildingCapture& building : base.Buildings)
            for (const Cell cell : building.OccupiedPositions)
                weights[cell] =
                    building.BuildingType == BattleBuildingTargetType::Wall ? 10 : Textbook::Infinity;
        for (const Cell cell : base.UnusablePositions) weights[cell] = Textbook::Infinity;
        for (int i = 0; i < 10; ++i) {
            const Cell start = anyCell(), end = anyCell();
            const std::vector<Cell> path = finder.FindPath(start, end);
            // The same cells in the same order, not just the same cost, so ties must be broken
            // alike too.
            EXPECT_EQ(path, Textbook::FindPath(weights, start, end))
                << start.ToString() << " " << end.ToString();
            found += !path.empty();
            // A building falls.
            for (const Cell cell : buildings[random() % buildings.size()]->OccupiedPositions()) {
                // Both sides have to learn of it. The building stays in the list and may fall
                // again, which changes nothing.
                finder.SetCellCost(cell, 1);
                weights[cell] = 1;
            }
        }
    }
    // Without this the test would also pass if both sides found no path at all.
    EXPECT_GT(found, 50);
    EXPECT_LT(found, 100) << "some cells lie inside buildings";
}

TEST(BattleGrid, LetsCellsOutsideActOnThoseWithTheirNumber) {
    // Numbers run along x and then go on with the next y, 144 to a row. x = 136 is one past the
    // end of its row and so the first cell of the next; x = -9 is the last cell of the row before.
    EXPECT_EQ(BattleGrid::ActualPlaceOf({136, 3}), BattleGrid::PlaceOf({-8, 4}));
    EXPECT_EQ(BattleGrid::ActualPlaceOf({-9, 3}), BattleGrid::PlaceOf({135, 2}));
    // One before the very first cell, so there is no number for it.
    EXPECT_EQ(BattleGrid::ActualPlaceOf({-9, -8}), std::nullopt);
    // Must be refused without an overflow that would end up on a cell of the grid.
    EXPECT_EQ(BattleGrid::ActualPlaceOf({INT32_MAX, INT32_MAX}), std::nullopt);
}

} // namespace
} // namespace Palvo::Battle
