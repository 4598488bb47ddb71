#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/GameState.h"
#include "modules/map/hud/HandGestureViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/hud/NearbyButtonViewModel.h"
#include "modules/map/hud/SlowDownViewModel.h"
#include "modules/map/location/ISlowDownService.h"
#include "screens/Navigator.h"
#include "screens/shop/ShopButtonViewModel.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakePlayerBase.h"
#include "ui/MainCanvases.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct Speed : ISlowDownService {
    bool IsFast = false;
    bool ShouldSlowDown() override { return IsFast; }
    void Set(bool isFast) {
        IsFast = isFast;
        OnSlowDownUpdated.Raise();
    }
};

TEST(SlowDownTest, CoversTheGameUntilThePlayerIsSlowOrSaysThatTheyDoNotDrive) {
    Frames loop;
    FakeTime time;
    Speed speed;
    Scene world(loop);
    auto& main = world.Add("Main").Add<MainUIViewModel>();
    SceneObject& map = world.Add("Map");
    auto& warning = map.Add<SlowDownViewModel>(speed, main, time);
    speed.Set(true);
    EXPECT_TRUE(warning.GetIsActive());
    EXPECT_FALSE(main.IsEnabled());
    EXPECT_EQ(ViewFaults(warning), "");
    speed.Set(false);
    EXPECT_TRUE(main.IsEnabled());

    // Another module needs the canvas as well.
    speed.Set(true);
    map.SetActive(false);
    EXPECT_TRUE(main.IsEnabled());
    map.SetActive(true);
    EXPECT_TRUE(warning.GetIsActive());

    warning.OnPassengerButtonClicked();
    speed.Set(false);
    time.Advance(2 * 60 * 60);
    speed.Set(true);
    EXPECT_FALSE(warning.GetIsActive());
    time.Advance(1);
    speed.Set(true);
    EXPECT_TRUE(warning.GetIsActive());
    world.Clear();
}

TEST(MapButtonsTest, OpenTheirScreens) {
    FakeAlertIcons alerts;
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> icons(
        [&](std::vector<AlertTypeEnum> types) { return MakeOwned<AlertIconViewModel>(types, alerts); });
    MappingStateSignal signal;
    GameStateSignal gameState;
    Navigator navigator(gameState);

    const auto nearby = MakeOwned<NearbyButtonViewModel>(signal, icons);
    EXPECT_EQ(ViewFaults(*nearby), "");
    nearby->OnNearbyButtonPressed();
    EXPECT_EQ(signal.CurrentState(), MappingState::Nearby);

    EXPECT_EQ(ViewFaults(*MakeOwned<HandGestureViewModel>()), "");

    FakePlayerBase base;
    base.IsThere = false;
    const auto events = MakeOwned<EventsButtonViewModel>(signal, base, icons);
    EXPECT_FALSE(events->GetIsShown());
    base.OnBaseCreated.Raise();
    EXPECT_TRUE(events->GetIsShown());
    EXPECT_EQ(ViewFaults(*events), "");
    events->OnPressed();
    EXPECT_EQ(signal.CurrentState(), MappingState::Events);

    alerts.Active = {AlertTypeEnum::NewDailyDeals};
    const auto shop = MakeOwned<ShopButtonViewModel>(navigator, icons, alerts);
    EXPECT_EQ(ViewFaults(*shop), "");
    shop->OnShopButtonPressed();
    EXPECT_TRUE(alerts.Active.empty()); // also where there is no shop
}

} // namespace
} // namespace Palvo
