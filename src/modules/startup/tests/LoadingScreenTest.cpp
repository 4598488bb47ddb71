#include "engine/GameWindow.h"
#include "engine/views/Views.h"
#include "modules/startup/tests/StartupFixture.h"
#include "screens/loading/TimedLoadingScreen.h"

namespace Palvo {
namespace {

struct LoadingScreenTest : StartupFixture {
    LoadingScreenViewModel& Screen = Get<LoadingScreenViewModel>();

    void Load(const std::string& task, float progress) {
        Loading.Create(task);
        Loading.ReportProgress(task, progress);
    }
};

TEST_F(LoadingScreenTest, CountsToTheEndAndGoes) {
    EXPECT_FALSE(Screen.GetIsActive());
    Load("Map", 0.3f);
    Load("Map", 0.6f);
    EXPECT_TRUE(Screen.GetIsActive());
    Play(0.5f);
    EXPECT_FLOAT_EQ(Screen.GetLoadingScreenPercentage(), 60);
    Load("Map", 1);
    Play(0.6f);
    EXPECT_TRUE(Screen.GetIsActive()); // the player sees it full
    Play(0.4f);
    EXPECT_FALSE(Screen.GetIsActive());
    EXPECT_EQ(Screen.GetLoadingScreenPercentage(), 0);
}

TEST_F(LoadingScreenTest, TellsWhatLoadsOrGivesATip) {
    Texts.Texts = {{"LoadingScreen_Map_Description", "Drawing the map"}, {"Tooltip1", "Build walls"}};
    Load("Map", 0);
    Load("Nameless", 0);
    EXPECT_EQ(Screen.GetTooltip(), "Drawing the map");
    Load("Map", 1);
    Load("Nameless", 1);
    Play(1);
    Load("Nameless", 0);
    EXPECT_EQ(Screen.GetTooltip(), "Build walls");
}

TEST_F(LoadingScreenTest, CloudsPartOverTheMap) {
    InputEvents input;
    GameWindow window(Loop, input);
    window.Layer(0).Show({&Screen});
    bool zooms = false;
    Screen.OnZoomFromSky.Subscribe(nullptr, [&] { zooms = true; });
    Screen.SetShouldShowClouds(true);
    Load("Map", 1);
    EXPECT_FALSE(zooms);
    Play(1);
    EXPECT_TRUE(zooms);
    EXPECT_FALSE(Screen.GetIsActive());
    EXPECT_EQ(ViewFaults(Screen), "");
}

TEST_F(LoadingScreenTest, ATimedStepGoesOnWhereItPaused) {
    const auto step = MakeOwned<TimedLoadingScreen>(20.f, Loading, Loop, Time);
    step->Start();
    Play(5);
    step->Pause();
    Play(5);
    EXPECT_NEAR(step->PercentageComplete(), 0.25f, 0.01f);
    step->Start();
    Play(5);
    EXPECT_NEAR(Loading.TotalProgress(), 0.5f, 0.01f);
    step->FinishNow();
    EXPECT_TRUE(step->AsPromise().IsResolved());
    EXPECT_FALSE(Loading.IsActive());
}

} // namespace
} // namespace Palvo
