#include "modules/map/tutorial/MapTutorial.h"

#include "api/tests/ApiFakes.h"
#include "engine/contracts/IApplication.h"
#include "foundation/contracts/IPushNotificationService.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/map/claim/ILandClaimer.h"
#include "modules/map/claim/LandClaimParcel.h"
#include "modules/map/claim/LandClaimViewModel.h"
#include "modules/map/entities/tests/EntitiesFixture.h"
#include "modules/map/hud/BaseViewButtonViewModel.h"
#include "modules/map/hud/HandGestureViewModel.h"
#include "modules/map/hud/MapArrowPointerViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/hud/MapHud.h"
#include "modules/map/hud/NearbyButtonViewModel.h"
#include "modules/map/notices/MapNotices.h"
#include "modules/map/outposts/OutpostButtonViewModel.h"
#include "modules/map/tutorial/TutorialTowerEntityProvider.h"
#include "screens/TutorialLights.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/player/UserProfileButtonViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/session/BackButton.h"
#include "screens/shop/ShopButtonViewModel.h"
#include "screens/tests/BindModuleServices.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakeOutposts.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/TutorialStandIns.h"

namespace Palvo {
namespace {

// Only to be looked at.
struct Statue final : MapBuilding {
    using MapBuilding::MapBuilding;
    void OnReached() override {}
};

// Its screens alone.
struct PlainMap final : ModuleMachine<MappingState> {
    PlainMap(MappingStateSignal& signal, Parts& parts)
        : ModuleMachine(GameState::MappingView, MappingState::Default, signal, parts) {}
};

struct MapTutorialTest : EntitiesFixture, ILandClaimer, IPushNotificationService {
    Promise<> OpenParcelMap(bool) override { return Promise<>::Resolved(); }
    void CloseParcelMap() override {}
    bool HasClaimableLand() const override { return true; }
    bool MayBuild() override { return true; }
    void CreateBuilding() override { State.Fire(Refusals-- > 0 ? MappingState::Default : Claimed); }
    void SummonCardDealer() override {}
    void SummonOutlawTrader() override {}
    Promise<> MoveBase() override { return {}; }
    Promise<bool> RequestAccess() override { return {}; }
    void CreateLocalPushNotification(LocalPushNotificationType, TimeSpan) override {}
    void CancelLocalPushNotification(LocalPushNotificationType) override {}

    struct Homeless : IPlayerBaseInfoProvider {
        void Setup(const Ref<MapEntitySummary>&) override {}
        Promise<> Setup() override { return {}; }
        Promise<Ref<MapEntitySummary>> GetBaseSummary() override { return {}; }
        Promise<bool> HasBase() override {
            return Failures-- > 0 ? Promise<bool>::Rejected(Error("There is no answer"))
                                  : Promise<bool>::Resolved(false);
        }
        int Failures = 0;
        Promise<Ref<MapEntity>> CreateBase(int32_t, int32_t, int32_t) override { return {}; }
    } Bases;

    MappingState Claimed = MappingState::TutorialCreateBasePostCutscene; // what a claim leads to
    int Refusals = 0;                                                    // of claims, before that
    FakeAlertIcons Alerts;
    FakeGreatHall GreatHall;
    FakePlayerInventory Inventory;
    FakeOutposts Outposts;
    FakePlayerProfile Profile;
    FakeRequestInfo Manifest;
    FakeApplication Application;
    IApiClientPlayer PlayerApi;
    MainUIViewModel& Main = World.Add("Main").Add<MainUIViewModel>();
    PlainMap* Machine;

    MapTutorialTest() {
        Bind<ILandClaimer>(*this);
        Bind<IPushNotificationService>(*this);
        Bind<IPlayerBaseInfoProvider>(Bases);
        Bind<IAlertIconService>(Alerts);
        Bind<IGreatHallProvider>(GreatHall);
        Bind<IPlayerInventory>(Inventory);
        Bind<IOutpostService>(Outposts);
        Bind<IPlayerProfile>(Profile);
        Bind<IRequestInfoService>(Manifest);
        Bind<IApplication>(Application);
        Bind<IApiClientPlayer>(PlayerApi);
        Bind<MainUIViewModel>(Main);
        Services.Bind<IPlayerProduction>().To<PlayerProductionBridge>();
        Services.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>();
        BindModuleServices(Services);
        Services.BindEach<GoldValueSignal, StoneValueSignal, WoodValueSignal, RuneValueSignal,
                          UpdatedActiveBoostsSignal, ResourcesCollectedSignal, LandClaimParcelSelectedSignal,
                          MapHud, NearbyButtonViewModel, BaseViewButtonViewModel,
                          ResourceBarsPopupSubViewModel, ResourceBarsViewModel, UserProfileButtonViewModel,
                          ShopButtonViewModel, PlayerInventoryButtonViewModel, OutpostButtonViewModel,
                          EventsButtonViewModel, EmpireButtonViewModel, ObjectiveButtonViewModel,
                          AndroidBackButtonExitAppViewModel, HandGestureViewModel,
                          CallingCardReceivedViewModel, LandClaimViewModel, TutorialTowerEntityProvider,
                          ModuleParts<MappingState>, TutorialLights, WorldOverlays>();
        Services.Bind<MapArrowPointerViewModel>().ToMethod<MapArrowPointerViewModel>(
            AddedTo<MapArrowPointerViewModel>(World.Add("Arrow")));
        Services.Bind<TutorialSteps<MappingState>>().To<MapTutorial>();
        BindMapObject<Statue>(Services, {Type::RareLootCrate, Type::CardDealer, Type::Base});

        Tutorial.IsRunning = true;
        Tutorial.Current->Module = GameState::MappingView;
        Machine = &World.Add("Map").Add<PlainMap>(Services, State);
        Machine->SetToInit();
    }
    ~MapTutorialTest() override { World.Clear(); }

    // What the player does once they see the step.
    void Act(MappingState step) {
        switch (step) {
        case MappingState::TutorialLootCrateDiscover: // takes what is in the crate
            Services.Resolve<TutorialTowerEntityProvider>().RemoveAll();
            return;
        case MappingState::TutorialCardDealerDiscover:
            Eye.SetPosition({5, 300, 5});
            Eye.SetRotation(QQuaternion::fromEulerAngles(90, 0, 0));
            return;
        case MappingState::TutorialLandClaim:
            State.Fire(MappingState::Default); // there is no way around it
            State.Fire(MappingState::UserProfile);
            EXPECT_EQ(Machine->CurrentState(), step);
            EXPECT_TRUE(Main.GetActiveViews().contains(&Services.Resolve<LandClaimViewModel>()));
            for (int tries = 0; tries < 2 && Machine->CurrentState() == step; ++tries)
                Services.Resolve<LandClaimViewModel>().OnBuildButtonPressed();
            return;
        case MappingState::CardDealerCallingCardReceived:
            return Services.Resolve<CallingCardReceivedViewModel>().OnConfirmClick();
        case MappingState::TutorialMatchmakingButtonAlert:
            return Services.Resolve<NearbyButtonViewModel>().OnNearbyButtonPressed();
        case MappingState::TutorialStandby: // goes home and comes back
            Machine->SetToNone();
            return;
        default:
            return;
        }
    }
    void PlayAll() {
        using S = MappingState;
        for (const S step :
             {S::TutorialLootCrateDiscover, S::TutorialLootCrateDissapear, S::TutorialResourceBarsAppear,
              S::TutorialResourceBarsAppear, S::TutorialLandClaim, S::TutorialBaseButtonUIAppears,
              S::TutorialStandby, S::TutorialCardDealerDiscover, S::CardDealerCallingCardReceived,
              S::TutorialCardDealerDissapear, S::TutorialBaseButtonUIAppears, S::TutorialStandby,
              S::TutorialMatchmakingButtonAlert, S::TutorialMatchmakingStandby, S::TutorialShowArrowOnAvatar,
              S::TutorialGoForthDialogPost, S::TutorialEndTutorial}) {
            const auto watcher = std::make_shared<TutorialWantSubStateWatcher>();
            Tutorial.Wanted = uint32_t(step);
            Tutorial.OnTutorialWantsSubState.Raise(watcher);
            Pass(0.05f);
            Act(step);
            Pass(0.3f);
            EXPECT_TRUE(watcher->IsDoneChangingToWantedState()) << ToString(step);
            const S now = Machine->CurrentState();
            if (now == S::None || now == S::Nearby) Machine->SetToInit();
        }
        EXPECT_EQ(Machine->CurrentState(), S::Default);
    }
};

TEST_F(MapTutorialTest, EndsOnThePlainMap) {
    HasModels({"RareLootCrate", "CardDealer", "Base"});
    Player.Here = &Here;
    Player.Place = {400, 0, 400};
    PlayAll();
}

TEST_F(MapTutorialTest, PutsTheDealerNearThePlayerWhereverTheyAre) {
    HasModels({"CardDealer"});
    Player.Here = &Here;
    SceneObject& avatar = World.Add("Avatar");
    View.SetTarget(avatar);
    avatar.SetPosition(Player.Place = {400, 0, 400});
    Tutorial.Wanted = uint32_t(MappingState::TutorialCardDealerDiscover);
    Tutorial.OnTutorialWantsSubState.Raise(std::make_shared<TutorialWantSubStateWatcher>());
    Pass(0.05f);
    const auto dealer = [this] {
        return Services.Resolve<TutorialTowerEntityProvider>().Find(Type::CardDealer)->Position();
    };
    const QVector3D before = dealer();
    avatar.SetPosition(Player.Place = {100, 0, 700}); // by a better fix
    Pass(0.05f);
    EXPECT_GT((dealer() - before).length(), 200);
    EXPECT_EQ(Machine->CurrentState(), MappingState::TutorialCardDealerDiscover);
}

TEST_F(MapTutorialTest, RewardsThePlayerAsSoonAsTheMapHasCrates) {
    HasModels({"RareLootCrate"});
    Player.Here = &Here;
    Player.Place = {400, 0, 400};
    Tutorial.Wanted = uint32_t(MappingState::TutorialGoForthDialogPost);
    Tutorial.OnTutorialWantsSubState.Raise(std::make_shared<TutorialWantSubStateWatcher>());
    Pass(1);
    const Grid::Node& beside = Here.TileGrid().FindNodeFromPosition({405, 0, 400}, true);
    OnServer = {Put(Type::RareLootCrate, "crate", 40),
                Put(Type::RareLootCrate, "other", uint32_t(beside.Cell))};
    Refresh();
    const QVector3D crate = Find("crate")->Object().Position();
    EXPECT_LT((crate - Player.Place).length(), 30);
    EXPECT_GT((crate - Find("other")->Object().Position()).length(), 10);
}

TEST_F(MapTutorialTest, EndsWithoutTilesAndModels) { PlayAll(); }

TEST_F(MapTutorialTest, ClaimsLandInTheEndWhateverFailsOnce) {
    for (int* failures : {&Bases.Failures, &Refusals}) {
        *failures = 1;
        PlayAll();
        EXPECT_LT(*failures, 1);
        Machine->SetToInit();
    }
}

TEST_F(MapTutorialTest, WaitsForATapOnTheBarbariansWhileTheyStandThere) {
    auto& scripted = Services.Resolve<TutorialTowerEntityProvider>();
    scripted.CreateBuilding(Type::Base, 0, Here, 3240);
    for (const bool stands : {true, false}) {
        if (!stands) scripted.RemoveAll();
        Pass(0.1f);
        const auto watcher = std::make_shared<TutorialWantSubStateWatcher>();
        Tutorial.Wanted = uint32_t(MappingState::TutorialWaitForBarbarianClick);
        Tutorial.OnTutorialWantsSubState.Raise(watcher);
        Pass(1);
        EXPECT_NE(watcher->IsDoneChangingToWantedState(), stands);
        State.Fire(MappingState::TutorialDynamic); // as their base does
        EXPECT_TRUE(watcher->IsDoneChangingToWantedState());
    }
}

TEST_F(MapTutorialTest, ShowsADealerWhoseShopIsClosed) {
    for (const auto& [type, isOpen] : {std::pair(Type::CardDealer, false), {Type::Base, true}}) {
        SceneObject* thing =
            Services.Resolve<TutorialTowerEntityProvider>().CreateBuilding(type, 0, Here, 3240);
        Player.Place = thing->Position();
        EXPECT_EQ(thing->Find<MapBuilding>()->CanClick().Value(), isOpen);
    }
}

} // namespace
} // namespace Palvo
