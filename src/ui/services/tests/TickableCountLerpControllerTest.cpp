#include "ui/services/TickableCountLerpController.h"

#include "ui/services/tests/ServiceTest.h"

namespace Palvo {
namespace {

struct CountTest : ServiceTest {
    TickableCountLerpController Counts{Time};
    std::vector<int32_t> Shown;
    std::function<void(int32_t)> Show = [this](int32_t value) { Shown.push_back(value); };

    void Frame(float seconds) {
        Time.Delta = seconds;
        Counts.Tick();
    }
};

TEST_F(CountTest, CountsUpAndDownAndRoundsUp) {
    const auto up = Counts.CountTo(nullptr, Show, 0, 10, 1);
    EXPECT_TRUE(Shown.empty());
    for (const float seconds : {0.1f, 0.32f, 0.5f}) Frame(seconds);
    EXPECT_EQ(Shown, (std::vector{1, 5, 10}));
    EXPECT_TRUE(up.IsPending());
    Frame(0.1f);
    EXPECT_TRUE(up.IsResolved());
    EXPECT_EQ(Shown.back(), 10);

    Shown.clear();
    Counts.CountTo(nullptr, Show, 10, 0, 1);
    for (const float seconds : {0.25f, 0.75f}) Frame(seconds);
    EXPECT_EQ(Shown, (std::vector{8, 0, 0}));
}

TEST_F(CountTest, EndsAtOnceWithoutAWayOrTime) {
    const auto equal = Counts.CountTo(nullptr, Show, 7, 7, 5);
    const auto instant = Counts.CountTo(nullptr, Show, 1, 3, 0);
    Frame(0);
    EXPECT_TRUE(equal.IsResolved() && instant.IsResolved());
    EXPECT_EQ(Shown, (std::vector{7, 7, 3, 3}));
}

TEST_F(CountTest, SurvivesItsSetters) {
    std::vector<std::string> decimals;
    const auto failing = Counts.CountTo(
        nullptr, [](int32_t) { throw std::runtime_error("broken"); }, 0, 1, 0.5f);
    Scope screen;
    const auto ended = Counts.CountTo(
        &screen,
        [&](Decimal value) {
            decimals.push_back(value.ToString());
            screen.EndOwned();
            Counts.CountTo(nullptr, Show, 0, 1, 0.5f);
        },
        Decimal(8.6), Decimal(7.6), 1);
    Frame(0.5f);
    EXPECT_TRUE(failing.IsResolved());
    EXPECT_TRUE(Shown.empty());
    Frame(0.5f);
    EXPECT_EQ(decimals, std::vector<std::string>{"8.1"});
    EXPECT_TRUE(ended.IsPending());
    EXPECT_EQ(Shown.back(), 1);
}

} // namespace
} // namespace Palvo
