#include "api/records/army/Army.h"
#include "api/records/base/BaseInfo.h"
#include "api/tests/ApiFakes.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/map/entities/tests/EntitiesFixture.h"
#include "modules/map/matchmaking/MatchmakingViewModel.h"
#include "screens/Navigator.h"
#include "screens/army/Armory.h"
#include "screens/army/ArmyFrameSubViewModel.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/RecruitListEntryViewModel.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/matchmaking/InstallMatchmaking.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/tests/BindTravel.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/MainCanvases.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/toolkit/ButtonLock.h"

namespace Palvo {
namespace {

struct RichInventory : FakePlayerInventory {
    Promise<bool> CanAfford(const std::vector<Resource>&) override { return Promise<bool>::Resolved(true); }
};

struct MatchmakingTest : EntitiesFixture {
    IApiClientPlayer Api;
    LogoutSignal Logout;
    RichInventory Inventory;
    ArmyProviderBridge Troops{Api, Logout, Timers};
    SpellServiceBridge Spells{Inventory, Api};
    FakeGreatHall GreatHall;
    FakeAlertIcons Alerts;
    FakeRequestInfo Manifest;
    MainUIViewModel& Main = World.Add("Main").Add<MainUIViewModel>();
    Promise<Ref<BaseInfo>> Found;
    std::vector<std::string> Gone; // where the player went

    MatchmakingTest() {
        const auto army = std::make_shared<Army>();
        army->AvailableTroopUnits = {std::make_shared<BarrackUnit>()};
        Troops.Setup(army);
        Api.Battle.Search.Get = [this] { return Found; };
        Bind<IApiClientPlayer>(Api);
        Bind<IPlayerInventory>(Inventory);
        Bind<IArmyProvider>(Troops);
        Bind<ISpellService>(Spells);
        Bind<IGreatHallProvider>(GreatHall);
        Bind<IAlertIconService>(Alerts);
        Bind<IRequestInfoService>(Manifest);
        Bind<MainUIViewModel>(Main);
        Services.Bind<ILoadingScreenService>().To<LoadingScreenService>();
        Services.Bind<IPlayerProduction>().To<PlayerProductionBridge>();
        Services.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>();
        BindTravel(Services);
        Services.BindEach<BarracksExitIntentSignal, GoldValueSignal, StoneValueSignal, WoodValueSignal,
                          RuneValueSignal, ResourcesCollectedSignal, UpdatedActiveBoostsSignal,
                          ResourceBarsPopupSubViewModel, ResourceBarsViewModel, Navigator, ButtonLock, Armory,
                          SpellInfoViewModelSetupSignal, RecruitServices, ArmyFrameSubViewModel,
                          MatchmakingViewModel>();
        Services.Bind<LoadingScreenViewModel>().ToMethod<LoadingScreenViewModel>(
            AddedTo<LoadingScreenViewModel>(World.Add("Loading")));
        InstallMatchmaking(Services, World);
        State.Fire(MappingState::Nearby);
        Services.Resolve<BaseInfoSignal>().Subscribe(
            nullptr, [this](const Ref<BaseInfo>& base) { Gone.push_back(base->BaseID); });
    }
    MatchmakingViewModel& Screen() { return Services.Resolve<MatchmakingViewModel>(); }
    void Scout() {
        Screen().SetupGlobe();
        Screen().OnScoutButtonClicked();
        EXPECT_FALSE(Screen().GetCanClickScoutButton());
        Pass(1);
    }
};

// The camp of the barbarians is the tutorial's own business.
TEST_F(MatchmakingTest, PresentsABarbarianToNewcomersForNothing) {
    Tutorial.IsRunning = true;
    AlertIconViewModel& arrow = Screen().GetScoutButtonAlertIcon();
    arrow.SetShowArrow(false); // a guide has pointed there
    Scout();
    EXPECT_TRUE(arrow.GetShowArrow());
    EXPECT_EQ(Screen().GetGoldCost(), 0);
    Pass(12); // no view tells of the end of its animations
    EXPECT_EQ(State.CurrentState(), MappingState::TutorialBlank);
    EXPECT_TRUE(Gone.empty());
    EXPECT_TRUE(Screen().GetCanClickScoutButton());
}

TEST_F(MatchmakingTest, ForgetsASearchThatThePlayerHasLeft) {
    const auto opponent = std::make_shared<BaseInfo>();
    opponent->BaseID = "base-9";
    for (const bool leaves : {true, false}) {
        Found = {};
        Scout();
        if (leaves) Screen().OnExitButtonClicked();
        Found.Resolve(opponent);
        Pass(12);
        EXPECT_EQ(Gone.empty(), leaves);
    }
}

} // namespace
} // namespace Palvo
