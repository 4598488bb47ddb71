/*
 * Checks how LoadingScreenService adds up the progress of named screens and what it tells its
 * listeners. Screens are added with Create and moved on with ReportProgress; once the last one is
 * complete, the service is inactive and its total is 0 again.
 */
#include "ui/services/LoadingScreenService.h"

#include "ui/services/tests/ServiceTest.h"

namespace Palvo {
namespace {

struct LoadingScreenServiceTest : ServiceTest {
    LoadingScreenService Screens;
};

TEST_F(LoadingScreenServiceTest, NeverFallsWhenStepsAreAdded) {
    int added = 0;
    Screens.OnLoadingScreenAdded.Subscribe(nullptr, [&] { ++added; });
    Screens.Create("A");
    // A name that is already loading is neither added nor announced twice.
    Screens.Create("A");
    EXPECT_EQ(added, 1);
    Screens.ReportProgress("A", 0.5f);
    EXPECT_FLOAT_EQ(Screens.TotalProgress(), 0.5f);
    Screens.Create("B");
    EXPECT_FLOAT_EQ(Screens.TotalProgress(), 0.5f);
    // The 5 is capped at 1. When B came, 1.5 steps were open at a total of 0.5, so A's remaining
    // half is worth a third of the rest: 0.5 + 0.5 / 3 = 2/3.
    Screens.ReportProgress("A", 5);
    EXPECT_FLOAT_EQ(Screens.TotalProgress(), 2 / 3.f);
    EXPECT_EQ(Screens.GetProgress("A"), 1);
    Screens.ReportProgress("B", 1);
    EXPECT_FALSE(Screens.IsActive());
    EXPECT_EQ(Screens.TotalProgress(), 0);
    Screens.Create("C");
    Screens.ReportProgress("C", 0.25f);
    EXPECT_FLOAT_EQ(Screens.TotalProgress(), 0.25f);
}

TEST_F(LoadingScreenServiceTest, TellsOfEachStepForwardAndShowsTheEnd) {
    std::vector<float> heard;
    float totalAtEnd = 0;
    Screens.OnProgressChanged.Subscribe(nullptr, [&](const std::string&, float progress) {
        heard.push_back(progress);
        // Read inside the listener, since the total has dropped to 0 by the time ReportProgress
        // returns.
        totalAtEnd = Screens.TotalProgress();
        throw std::runtime_error("broken listener");
    });
    Screens.Create("A");
    // The repeated 0.3 and the step back to 0.2 are not announced. The listener throws each time,
    // which is logged and does not keep the screen from ending.
    for (const float progress : {0.3f, 0.3f, 0.2f, 1.f}) Screens.ReportProgress("A", progress);
    EXPECT_EQ(heard, (std::vector{0.3f, 1.f}));
    EXPECT_EQ(totalAtEnd, 1);
    EXPECT_FALSE(Screens.IsActive());
    EXPECT_EQ(Logged.Exceptions.back(), "LoadingScreenService.OnProgressChanged event Failed!");
}

TEST_F(LoadingScreenServiceTest, KeepsAStepThatStartsAsTheLastOneEnds) {
    Screens.OnProgressChanged.Subscribe(nullptr, [&](const std::string& name, float) {
        // Adds B while A's end is still being announced; clearing up after A must not remove it.
        if (name == "A") Screens.Create("B");
    });
    Screens.Create("A");
    Screens.ReportProgress("A", 1);
    EXPECT_EQ(Screens.AllLoadingScreens(), std::vector<std::string>{"B"});
    Screens.ReportProgress("B", 0.5f);
    EXPECT_FLOAT_EQ(Screens.TotalProgress(), 0.5f);
}

} // namespace
} // namespace Palvo
