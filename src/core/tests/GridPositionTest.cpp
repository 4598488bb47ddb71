#include "core/GridPosition.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(GridPosition, MeasuresAndMoves) {
    EXPECT_EQ(GridPosition::Distance({0, 0}, {3, 4}), 5);
    EXPECT_EQ(GridPosition(-3, 4).Magnitude(), 5);
    EXPECT_EQ(GridPosition::MoveTowards({0, 0}, {5, 0}, 3), GridPosition(3, 0));
    EXPECT_EQ(GridPosition::MoveTowards({0, 0}, {5, 0}, 0), GridPosition(1, 0));
    EXPECT_EQ(GridPosition::MoveTowards({0, 0}, {2, 1}, 1), GridPosition(1, 0));
    EXPECT_EQ(GridPosition::MoveTowards({0, 0}, {50000, 0}, 1), GridPosition(50000, 0)) << "no map is so wide";
    EXPECT_EQ(GridPosition::MoveTowards({0, 0}, {2, 1}, 10), GridPosition(2, 1));
    EXPECT_EQ(GridPosition::MoveTowards({0, 0}, {3, 3}, 2), GridPosition(2, 2));
}

TEST(GridPosition, HasANumberOnItsGrid) {
    EXPECT_EQ(GridPosition(3, 4).GridPosID(10, 10), 34);
    EXPECT_EQ(GridPosition(34, 10, 10), GridPosition(3, 4));
    EXPECT_EQ(GridPosition(-13, 10, 10), GridPosition(-1, -3));
    EXPECT_EQ(LotIdToGridPosition(37, 10), GridPosition(3, 7));
    EXPECT_EQ(GridPositionToLotId({3, 7}, 10), 37);
    EXPECT_EQ(std::hash<GridPosition>()({1, 2}), 9018u);
}

TEST(GridPosition, ReadsItsOwnText) {
    EXPECT_EQ(GridPosition(-3, 7).ToString(), "-3,7");
    EXPECT_EQ(GridPosition::Parse("-3,7"), GridPosition(-3, 7));
    EXPECT_EQ(GridPosition::Parse(" 4 , +5 "), GridPosition(4, 5));

    const std::pair<const char*, const char*> faults[] = {
        {"", "must be formated as such: \"X,Y\""},          {"1;2", "must be formated as such: \"X,Y\""},
        {"1,2,3", "must be formated as such: \"X,Y\""},     {"a,2", "Left side of comma not an int!"},
        {",2", "Left side of comma not an int!"},           {"1,b", "Right side of comma not an int!"},
        {"1,2147483648", "Right side of comma not an int!"}};
    for (const auto& [text, message] : faults) {
        try {
            GridPosition::Parse(text);
            ADD_FAILURE() << text;
        } catch (const std::invalid_argument& error) {
            EXPECT_STREQ(error.what(), message) << text;
        }
    }
}

} // namespace
} // namespace Palvo
