#include "modules/map/notices/MapNews.h"

#include "api/records/inbox/Alerts.h"
#include "core/Container.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/map/notices/MapNotices.h"
#include "modules/map/notices/NewFeaturePopupViewModel.h"
#include "stores/events/EventPopupSignal.h"
#include "stores/events/INewFeaturePopupProvider.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeEvents.h"
#include "stores/tests/FakeGreatHall.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct MapNewsTest : testing::Test {
    struct Features : INewFeaturePopupProvider {
        Ref<NewFeaturePopup> Latest;
        Promise<bool> HasNewFeaturePopup() override { return Promise<bool>::Resolved(Latest != nullptr); }
        Promise<Ref<NewFeaturePopup>> GetLatestNewFeaturePopup() override {
            return Promise<Ref<NewFeaturePopup>>::Resolved(std::exchange(Latest, nullptr));
        }
        Promise<> Setup() override { return {}; }
        void Setup(const Ref<NewFeaturePopup>&) override {}
    } NewFeatures;
    struct Level : IStorage {
        int32_t Celebrated = 0;
        int32_t GreatHallLevel() override { return Celebrated; }
        void SetGreatHallLevel(int32_t value) override { Celebrated = value; }
    } Storage;

    FakeEvents Events;

    FakeTextProvider Texts;
    MappingStateSignal Signal;
    FakeAlertIcons Alerts;
    FakeGreatHall GreatHall;
    EventPopupSignal EventPopup;
    FakeTutorial Tutorial;
    Owned<NewFeaturePopupViewModel> NewFeature = MakeOwned<NewFeaturePopupViewModel>(Texts, Signal);
    Owned<MapNews> News = MakeOwned<MapNews>(
        MapNews::Needs{NewFeatures, *NewFeature, Alerts, GreatHall, Storage, Events, EventPopup, Tutorial});

    static std::string NameOf(const MapNews::Screen& screen) {
        return screen.Value() ? ToString(*screen.Value()) : "";
    }
};

TEST_F(MapNewsTest, TellsOneThingAfterAnother) {
    Alerts.Active = {AlertTypeEnum::PlayableRadiusIncrease, AlertTypeEnum::BuildOutpostsMiniTutorial,
                     AlertTypeEnum::JoinEmpiresMiniTutorial};
    Texts.Texts = {{"NewFeaturePopup.4.Title", "Calling Cards"}, {"NewFeaturePopup.4.Content", "Call her!"}};
    NewFeatures.Latest = std::make_shared<NewFeaturePopup>(NewFeaturePopup{NewFeatureTypeEnum::CallingCard});
    EXPECT_EQ(NameOf(News->BeforeMap()), "NewFeaturePopup");
    EXPECT_EQ(NewFeature->GetTitle(), "Calling Cards");
    EXPECT_EQ(ViewFaults(*NewFeature), "");

    // There are no words for this one.
    NewFeatures.Latest = std::make_shared<NewFeaturePopup>(NewFeaturePopup{NewFeatureTypeEnum::TradingPost});
    EXPECT_EQ(NameOf(News->BeforeMap()), "");

    NewFeatures.Latest = std::make_shared<NewFeaturePopup>(NewFeaturePopup{NewFeatureTypeEnum::BattleReplay});
    EXPECT_EQ(NameOf(News->BeforeMap()), "NewFeaturePopup");
    EXPECT_EQ(NewFeature->GetTitle(), "Replay and Defensive Strategy Update");

    // The great hall's new level is celebrated first.
    GreatHall.Level = 3;
    for (const auto& [celebrated, screen] :
         {std::pair(2, ""), {3, "RadiusExpansionCutscene"}, {0, "RadiusExpansionCutscene"}}) {
        Storage.Celebrated = celebrated;
        EXPECT_EQ(NameOf(News->BeforeMap()), screen);
    }
    const auto reach = MakeOwned<UpgradedReachPopupViewModel>(Signal, Alerts);
    EXPECT_EQ(ViewFaults(*reach), "");
    reach->OnConfirmClick();
    EXPECT_EQ(Signal.CurrentState(), MappingState::Default);
    EXPECT_EQ(NameOf(News->BeforeMap()), "");

    EXPECT_EQ(NameOf(News->OnMap()), "ShowOutPostMiniTutorialAnimation");
    MakeOwned<OutpostUnlockedPopupViewModel>(Signal, Alerts)->OnConfirmClick();
    EXPECT_EQ(NameOf(News->OnMap()), "ShowEmpireMiniTutorialAnimation");
}

TEST_F(MapNewsTest, ShowsTheClosestEventOnce) {
    Events.List = {std::make_shared<EventItem>()};
    Events.IsTime = true;
    EXPECT_EQ(NameOf(News->OnMap()), ""); // nobody could show it
    Ref<EventItem> shown;
    EventPopup.Subscribe(nullptr, [&](const Ref<EventItem>& event) { shown = event; });
    EXPECT_EQ(NameOf(News->OnMap()), "EventPopup");
    EXPECT_EQ(shown, Events.List[0]);
    EXPECT_EQ(NameOf(News->OnMap()), "");
    Events.IsTime = true;
    Tutorial.OnTutorialFinished.Raise(); // newcomers look around first
    EXPECT_EQ(NameOf(News->OnMap()), "");
}

} // namespace
} // namespace Palvo
