#include "engine/GameWindow.h"
#include "engine/render/Camera.h"
#include "engine/tools/ViewCheck.h"
#include "engine/views/Views.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/contracts/IMatchmakingInterstitial.h"
#include "modules/base/overlays/AlertIconWorldSpaceViewModel.h"
#include "modules/base/overlays/BuildingLoadingBarViewModel.h"
#include "modules/base/overlays/BuildingUpgradeIndicatorViewModel.h"
#include "modules/base/overlays/ReferralPopUpViewModel.h"
#include "modules/base/overlays/TimerViewModel.h"
#include "modules/base/overlays/TutorialOverlays.h"
#include "modules/base/overlays/WorldButtonViewModel.h"
#include "screens/tests/BindTravel.h"
#include "ui/contracts/IInterstitialService.h"
#include "ui/contracts/ILoadingScreenArt.h"
#include "ui/overlays/WorldOverlayLayer.h"
#include "ui/toolkit/ButtonLock.h"

#include <QQuickWindow>

namespace Palvo {
namespace {

struct OverlaysTest : BuildingsFixture {
    BuildingLoadingBarViewModel& AddBar(DateTime start, DateTime finish) {
        return World.Add("Bar").Add<BuildingLoadingBarViewModel>(Services, start, finish);
    }
};

TEST_F(OverlaysTest, TheLoadingBarCountsAndGoes) {
    auto& bar = AddBar(In(-25), In(75));
    const SceneRef<SceneObject> object = bar.Object();
    std::string announced;
    bar.PropertyChanged.Subscribe(nullptr,
                                  [&](ViewModel&, const std::string& name) { announced += name + " "; });
    EXPECT_FLOAT_EQ(bar.GetPercentageComplete(), 0.25f);
    EXPECT_EQ(bar.GetTimeLeftText(), "1m 16s");
    Frame(0.1f);
    EXPECT_EQ(announced, "");
    Frame(0.1f);
    EXPECT_EQ(announced, "PercentageComplete TimeLeftText ");
    EXPECT_EQ(ViewFaults(bar), "");

    // Others' bases stand still.
    Provider.Base->IsPlayers = false;
    Frame(80);
    Frame(2);
    EXPECT_TRUE(object);
    Provider.Base->IsPlayers = true;
    Frame(2);
    Frame(0.1f);
    EXPECT_FALSE(object);
}

TEST_F(OverlaysTest, TheLoadingBarKnowsWorkWithoutTimes) {
    auto& endless = AddBar(In(0), DateTime::MaxValue());
    EXPECT_EQ(endless.GetTimeLeftText(), ". . .");
    EXPECT_TRUE(endless.GetWaitingForTime());
    endless.SetTimeLeftText("Soon");
    EXPECT_EQ(endless.GetTimeLeftText(), "Soon");
    EXPECT_FALSE(endless.GetWaitingForTime());
    EXPECT_EQ(AddBar(In(0), In(0)).GetPercentageComplete(), 1);
}

TEST_F(OverlaysTest, TheTimerTakesOneSecondAFrameAtMost) {
    TimerViewModel& timer = Services.Resolve<TimerViewModel>();
    timer.SetTimeleft(2);
    const std::pair<float, int> frames[] = {{0.6f, 2}, {0.6f, 1}, {2.5f, 0}, {0.4f, -1}};
    for (const auto& [seconds, left] : frames) {
        Time.Advance(seconds);
        timer.Tick();
        EXPECT_EQ(timer.GetTimeleft(), left);
        EXPECT_EQ(timer.GetTimerVisible(), left > 0);
    }
    EXPECT_EQ(ViewFaults(timer), "");
}

TEST_F(OverlaysTest, TheIndicatorStaysOnItsSideOfTheBuilding) {
    const Building house = Stand(Type::House, {9, 9});
    Show();
    auto& indicator =
        At({9, 9}).SceneObject().AddChild("Indicator").Add<BuildingUpgradeIndicatorViewModel>(Services);
    indicator.Setup(house);
    Frame();
    const auto offset = [&] { return indicator.Object().Position() - At({9, 9}).SceneObject().Position(); };
    const QVector3D before = offset();
    Ground.SetRotation(QQuaternion::fromEulerAngles(0, 70, 0));
    Frame();
    EXPECT_NEAR((offset() - before).length(), 0, 0.01f);
    Services.Resolve<ToggleResourceBubbleSignal>().Fire(true);
    EXPECT_TRUE(indicator.GetIsFadedOut());
    EXPECT_EQ(ViewFaults(indicator), "");
}

struct WorldButtonTest : OverlaysTest, IInterstitialService, ILoadingScreenArt, IMatchmakingInterstitial {
    std::string Done;
    ButtonLock Lock{Time};

    bool CanShowInterstitial() override { return false; }
    void IncrementTrigger() override {}
    void ResetTrigger() override { Done += "reset"; }
    Promise<Ref<InterstitialInfo>> GetInterstitial() override { return {}; }
    void ShowArt(LoadingScreenArtType art) override { Done += ToString(art) + " "; }
    std::string PictureName() override { return "Castle"; }

    WorldButtonTest() {
        Services.Bind<IInterstitialService>().ToInstance<WorldButtonTest>(*this);
        Services.Bind<ILoadingScreenArt>().ToInstance<WorldButtonTest>(*this);
        Services.Bind<IMatchmakingInterstitial>().ToInstance<WorldButtonTest>(*this);
        Services.Bind<ButtonLock>().ToInstance(Lock);
        BindTravel(Services);
        Services.Resolve<MapEntryIntentSignal>().Subscribe(
            nullptr, [this](MapEntryIntentEnum intent) { Done += ToString(intent) + " "; });
        Services.Resolve<GameStateSignal>().Subscribe(
            nullptr, [this](GameState state) { Done += ToString(state) + " "; });
    }
};

TEST_F(WorldButtonTest, LeadsBackToWhereThePlayerCameFrom) {
    WorldButtonViewModel& button = Services.Resolve<WorldButtonViewModel>();
    button.OverrideExitIntent = WorldButtonReturnOverride::Inbox;
    button.OnWorldButtonPressed();
    button.OnWorldButtonPressed(); // still locked
    EXPECT_EQ(Done, "GoToInbox MapView MappingView reset");
    Done.clear();
    Lock.UnlockButtons();
    button.OnWorldButtonPressed();
    EXPECT_EQ(Done, "Default MapView MappingView reset");
    EXPECT_EQ(ViewFaults(button), "");
    button.SetAlertIconActive(true);
    EXPECT_TRUE(button.WorldButtonAlertIcon().GetIsActive());
}

TEST_F(OverlaysTest, HaveViews) {
    EXPECT_EQ(ViewFaults(*Services.Create<ReferralPopUpViewModel>()), "");
    EXPECT_EQ(ViewFaults(Services.Resolve<BaseviewHandGestureViewModel>()), "");
    EXPECT_EQ(ViewFaults(Services.Resolve<LetterboxViewModel>()), "");
}

TEST_F(OverlaysTest, LieWhereTheirAnchorsAreSeen) {
    InputEvents input;
    GameWindow window(Loop, input);
    window.Window().resize(500, 1000);
    WorldOverlays& overlays = Services.Resolve<WorldOverlays>();
    const WorldOverlayLayer layer(Loop, Visuals, overlays, window);
    Camera& camera = World.Add("Camera").Add<Camera>(Visuals);
    camera.SetPixelSize({500, 1000});
    camera.SetOrthographicSize(50);

    // What nobody points at has no view.
    SceneObject& place = World.Add("Alert");
    place.SetPosition({10, 20, 30});
    auto& alert = place.Add<AlertIconWorldSpaceViewModel>(Services, std::vector<AlertTypeEnum>());
    EXPECT_TRUE(overlays.Shown().empty());
    alert.AlertIconViewModel().SetShowArrow(true);
    EXPECT_EQ(ViewFaults(alert), "");
    Frame();
    const auto* views = window.Window().contentItem()->findChild<Views*>();
    ASSERT_TRUE(views && views->ViewOf(alert));
    EXPECT_EQ(views->ViewOf(alert)->position(), QPointF(350, 300));
    camera.Object().SetPosition({10, 0, 0});
    Frame();
    EXPECT_EQ(views->ViewOf(alert)->position(), QPointF(250, 300));

    // With perspective the near is larger than the far, and what lies behind is not to be seen.
    camera.SetFieldOfView(90);
    const std::pair<float, double> scales[] = {{-50, 0.5}, {-10, 1}, {29, 1.3}};
    for (const auto& [z, scale] : scales) {
        camera.Object().SetPosition({10, 20, z});
        Frame();
        EXPECT_EQ(views->ViewOf(alert)->position(), QPointF(250, 500));
        EXPECT_NEAR(views->ViewOf(alert)->scale(), scale, 1e-5);
    }
    camera.Object().SetPosition({10, 20, 31});
    Frame();
    EXPECT_LT(views->ViewOf(alert)->x(), -1000);
    place.SetActive(false);
    Frame();
    EXPECT_TRUE(views->Shown().isEmpty());
}

} // namespace
} // namespace Palvo
