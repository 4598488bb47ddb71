#include "api/records/army/Army.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/player/Player.h"
#include "api/tests/ApiFakes.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/settings/PlayerPrefStorage.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/base/army/InstallBaseArmy.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/InstallBattle.h"
#include "modules/base/battle/attack/EnemyBaseViewModel.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/contracts/IConstructionService.h"
#include "modules/base/data/TutorialBarbarianBaseProvider.h"
#include "modules/base/data/tests/BaseFixture.h"
#include "modules/base/data/upgrades/CrystalHammerRequiredChecker.h"
#include "modules/base/data/upgrades/UpgradedBuildingsProvider.h"
#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"
#include "modules/base/editing/panel/AdBoostConfirmationViewModel.h"
#include "modules/base/editing/panel/EditBuilderPassSubscriptionButtonViewModel.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/overlays/TimerViewModel.h"
#include "modules/base/scouting/MatchmakingInterstitialViewModel.h"
#include "modules/base/screens/InstallBaseScreens.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "modules/base/tutorial/InstallBaseTutorial.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/BaseViewStateMachine.h"
#include "modules/base/view/HintLights.h"
#include "modules/base/view/PlayerBaseScreen.h"
#include "screens/TutorialLights.h"
#include "screens/army/InstallArmy.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/player/UserProfileButtonViewModel.h"
#include "screens/player/UserProfileEntryIntentSignal.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/shop/BuilderPass.h"
#include "screens/speed_up/InstallSpeedUp.h"
#include "screens/tests/BindModuleServices.h"
#include "screens/tests/NoWarResults.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/tests/FakeNotificationService.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"
#include "ui/contracts/IInterstitialService.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/toolkit/ButtonLock.h"
#include "ui/toolkit/EventSoundHandler.h"

#include <thread>

namespace Palvo {
namespace {

// Visits of a base, from the loading screen on.
struct BaseViewStatesTest : BuildingsFixture {
    using State = BaseViewState;

    struct SkinPreview : ISkinPreviewService {
        bool IsPreviewing() override { return false; }
        BuildingSkinEnum SkinToPreview() override { return {}; }
        void SetSkinToPreview(BuildingSkinEnum) override {}
        SetSkinPreviewStopPreviewIntent StopPreviewIntent() override { return {}; }
        void SetStopPreviewIntent(SetSkinPreviewStopPreviewIntent) override {}
        Promise<> PreviewSkin() override { return {}; }
        Promise<> StopPreviewing() override { return {}; }
    };
    struct Builder : IConstructionService {
        bool IsFree = true;
        uint32_t CurrentConstructionCount() override { return !IsFree; }
        uint32_t MaxConstructionCount() override { return 1; }
        bool CanConstruct(ParcelBuildingTypeEnum) override { return IsFree; }
        Promise<NotEnoughBuildersPopupResult> NotEnoughBuildersPopup(ParcelBuildingTypeEnum, bool) override {
            return {};
        }
    };
    struct Interstitials : IInterstitialService {
        bool CanShowInterstitial() override { return false; }
        void IncrementTrigger() override {}
        void ResetTrigger() override {}
        Promise<Ref<InterstitialInfo>> GetInterstitial() override { return {}; }
    };

    // Places a new building at once, as it does with a wall.
    struct QuickEditing : NoEditing {
        bool HasPlaced = false;
        bool IsEditingBuilding() override { return HasPlaced; }
        Promise<> EditNewBuilding() override { return HasPlaced = true, Promise<>::Resolved(); }
    };

    Builder OnlyBuilder;
    SkinPreview Skins;
    Interstitials Pictures;
    QuickEditing Editing;
    FakeTutorial Tutorial;
    FakeInput Input;
    FakeUiHitTest Ui;
    FakeRequestInfo Manifest;
    FakeApplication Application;
    FakeNotificationService News;
    FakePushNotifications Push;
    LoadingScreenService Loading;
    BaseViewStateMachine* Machine = nullptr;

    explicit BaseViewStatesTest(const std::function<void(Container&)>& install = [](Container&) {}) {
        Api.Inventory.Head = [] { return Promise<std::string>::Resolved(""); };
        Services.Bind<Frames>().ToInstance(Loop);
        Services.Bind<IConstructionService>().ToInstance(OnlyBuilder);
        Services.Bind<ISkinPreviewService>().ToInstance(Skins);
        Services.Bind<IInterstitialService>().ToInstance(Pictures);
        BindModuleServices(Services);
        Services.Bind<ITutorialService>().ToInstance(Tutorial);
        Services.Bind<INotificationService>().ToInstance(News);
        Services.Bind<IInput>().ToInstance(Input);
        Services.Bind<IUiHitTest>().ToInstance(Ui);
        Services.Bind<IRequestInfoService>().ToInstance(Manifest);
        Services.Bind<IApplication>().ToInstance(Application);
        Services.Bind<ILoadingScreenService>().ToInstance(Loading);
        Services.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>();
        Services.Bind<IEditingBase>().ToInstance(Editing);
        Services.Bind<IStrongholdWarAttackResults>().To<NoWarResults>();
        Services.Bind<IMatchmakingInterstitial>().To<MatchmakingInterstitialViewModel>();
        Services.Bind<IUpgradedBuildingsProvider>().To<UpgradedBuildingsProvider>();
        Services.Bind<IPushNotificationService>().ToInstance(Push);
        Services.Bind<IStorage>().To<PlayerPrefStorage>();
        Declare<ResetSignal, SetSkinPreviewSignal, UserProfileEntryIntentSignal, ButtonLock,
                CharmEntrySelectedSignal, EventSoundHandler, OnCitizenClaimedStart,
                OnLocalResourcesCollectedSignal, ErrorNotices, UpdateBuildMenuEntrySignal, UpgradeSignal,
                HideResourceCollectionBubbleSignal, RefreshCardDealerDataSignal, RefreshBaseBuildingSignal,
                ResearchCompletedSignal, CrystalHammerRequiredChecker, BaseViewServices,
                ModuleParts<BaseViewState>, ObjectiveButtonViewModel, ShopButtonViewModel,
                UserProfileButtonViewModel, BaseHudViewModel, ResourceBarsViewModel,
                ResourceBarsPopupSubViewModel>();
        Services.Bind<Camera>().ToMethod<Camera>(AddedTo<Camera>(World.Add("Eye")));
        Services.Bind<BaseViewCamera>().ToMethod<BaseViewCamera>(AddedTo<BaseViewCamera>(World.Add("Rig")));
        Services.Bind<MainUIViewModel>().ToMethod<MainUIViewModel>(
            AddedTo<MainUIViewModel>(World.Add("Canvas")));
        Services.BindSelf<UserProfileButtonViewModel>();
        InstallBaseScreens(Services);
        InstallArmy(Services);
        InstallBaseArmy(Services);
        InstallSpeedUp(Services);
        Services.Bind<IBaseScreen>().To<PlayerBaseScreen>();
        Declare<HintLights, BuilderPassRunes, EditBuildingViewModel,
                EditBuilderPassSubscriptionButtonViewModel, FunctionButtonUpdatedSignal,
                SecondaryFunctionButtonUpdatedSignal>();
        Services.Bind<IAdBoostConfirmation>().To<AdBoostConfirmationViewModel>();
        install(Services);
        Machine = &World.Add("Machine").Add<BaseViewStateMachine>(Services);
    }
    ~BaseViewStatesTest() override { World.Clear(); } // while all that its objects use is there

    State Visit(bool isPlayers, EntryIntentEnum intent = {}) {
        Provider.Info->IsPlayers = Provider.Base->IsPlayers = isPlayers;
        Provider.Info->EntryIntent = intent;
        Machine->SetToNone();
        Machine->SetToInit();
        for (int frame = 0; frame < 30; ++frame) Frame();
        // The screen for enemies scouts first.
        EXPECT_EQ(Loading.IsActive(), Machine->CurrentState() == State::EnemyBaseView);
        return Machine->CurrentState();
    }
    // For 400 wood, as the only kind that can be built.
    void Offer(Type type) {
        const auto kind = std::make_shared<ParcelBuildingTypeEntry>();
        kind->ParcelBuildingType = kind->SampleBuilding->ParcelBuildingType = type;
        kind->BuildingListEntry = ParcelBuildingListEntryEnum::Base;
        kind->MaxBuildingCount.Add(1, 1);
        kind->SampleBuilding->BuildCost.Add(2,
                                            {{ResourceItemTypeEnum::Wood, 400}}); // the second builder's hut
        Types.Known = {kind};
        GreatHallInfo hall;
        hall.GreatHallLevel = 1;
        Services.Resolve<IGreatHallProvider>().Setup(hall);
        Services.Resolve<BuildMenuViewModel>().SetupPossibleEntries();
    }
    void Own(ResourceItemTypeEnum type, int32_t amount) {
        const auto answer = std::make_shared<InventoryRetrieve>();
        answer->Inventory = std::make_shared<Inventory>();
        answer->Inventory->Resources = {{type, amount, 100000}};
        Api.Inventory.Get = [answer] { return Promise<Ref<InventoryRetrieve>>::Resolved(answer); };
        Services.Resolve<IPlayerInventory>().Setup(*answer->Inventory);
    }
};

TEST_F(BaseViewStatesTest, BeginsWithTheScreenThatThePlayerCameFor) {
    Stand(Type::BuilderHut, {20, 20});
    using Intent = EntryIntentEnum;
    const struct {
        bool IsPlayers;
        Intent Entry;
        State First;
    } visits[] = {
        {true, Intent::PlayerBaseView, State::PlayerBaseView},
        {true, Intent::VisitBase, State::PlayerBaseView},
        {true, Intent::BattleReplay, State::PlayerBaseView},
        {true, Intent::Inbox, State::UserProfile},
        {true, Intent::Leaderboard, State::Leaderboards},
        {true, Intent::PlayerSearch, State::FriendsListPopup},
        {true, Intent::BuildMenuResource, State::BuildMenu},
        {true, Intent::WebView, State::WebView},
        {false, Intent::VisitBase, State::VisitBase},
        {false, Intent::StrongHoldWarsBattleReplay, State::BattleReplay},
        {false, Intent::ScoutEmpireEventBattleBase, State::ScoutEmpireEventBattleBase},
        {false, Intent::Retaliation, State::EnemyBaseView},
    };
    for (const auto& visit : visits)
        EXPECT_EQ(Visit(visit.IsPlayers, visit.Entry), visit.First) << ToString(visit.Entry);
    EXPECT_EQ(SoundService.Played.back(), "ScoutMusic");
    Provider.Info->StrongholdWarsOptions.CanAttack = true;
    EXPECT_EQ(Visit(false, Intent::ScoutEmpireEventBattleBase), State::AttackEmpireEventBattleBase);
}

TEST_F(BaseViewStatesTest, LeadsIntoBarracksUntilTheirUpgradeBegins) {
    auto& button = Services.Resolve<BarracksButtonViewModel>();
    Provider.Base->IsPlayers = true;
    const Building barracks = Stand(Type::Barrack, {12, 12});
    for (const float secondsLeft : {-1.f, 60.f}) {
        Construct(barracks, 5, secondsLeft);
        Provider.OnBuildingChanged.Raise(barracks);
        EXPECT_EQ(button.GetBarracksButtonActive(), secondsLeft < 0);
    }
}

TEST_F(BaseViewStatesTest, ABaseMayBeLoadedAgainWhileItOpens) {
    Stand(Type::BuilderHut, {20, 20});
    Machine->SetToInit();
    Provider.Base = nullptr;
    for (int frame = 0; frame < 5; ++frame) Frame();
    EXPECT_EQ(Machine->CurrentState(), State::PlayerBaseView);
}

TEST_F(BaseViewStatesTest, ABaseWithoutABuildersHutGetsOneFirst) {
    EXPECT_EQ(Visit(true), State::PlayerBaseView);
    Offer(Type::BuilderHut);
    for (const auto& [wood, isFree] : {std::pair(399, true), {400, false}, {400, true}}) {
        Own(ResourceItemTypeEnum::Wood, wood);
        OnlyBuilder.IsFree = isFree;
        for (int i = 0; i < 2; ++i) Frame(1.1f);
        const bool canBuild = wood == 400 && isFree;
        EXPECT_EQ(Machine->CurrentState(), canBuild ? State::ForceBuildBuilderHut : State::PlayerBaseView);
    }
    MainUIViewModel& main = Services.Resolve<MainUIViewModel>();
    EXPECT_EQ(main.GetActiveViews(), QList<ViewModel*>());
    Dialogs.Closed.Resolve();
    EXPECT_EQ(main.GetActiveViews(), QList<ViewModel*>{&Services.Resolve<BuildMenuViewModel>()});

    BaseViewStateSignal& signal = Services.Resolve<BaseViewStateSignal>();
    signal.Fire(State::PlayerBaseView);
    EXPECT_EQ(Dialogs.LastMessage, "You must first build a builder hut!");
    EXPECT_EQ(Machine->CurrentState(), State::ForceBuildBuilderHut);
    EXPECT_EQ(signal.CurrentState(), State::ForceBuildBuilderHut); // in which the menu sells
    OnlyBuilder.IsFree = false; // who has begun something else on another device
    signal.Fire(State::PlayerBaseView);
    EXPECT_EQ(Machine->CurrentState(), State::PlayerBaseView);
    OnlyBuilder.IsFree = true; // as far as this one knows
    Frame(1.1f);
    EXPECT_EQ(Machine->CurrentState(), State::PlayerBaseView);
    Visit(true);
    Frame(1.1f);
    EXPECT_EQ(Machine->CurrentState(), State::ForceBuildBuilderHut);
    signal.Fire(State::EditingBase);
    EXPECT_EQ(Machine->CurrentState(), State::EditingBase);

    const auto hut = std::make_shared<ParcelBuildingTypeEntry>();
    hut->ParcelBuildingType = Type::BuilderHut;
    hut->CurrentBuildingCount = 1; // the server has yet to confirm it
    Services.Resolve<IBuildingTypeProvider>().SetBuildingTypes({hut});
    signal.Fire(State::PlayerBaseView);
    EXPECT_EQ(Machine->CurrentState(), State::PlayerBaseView);
}

TEST_F(BaseViewStatesTest, ABaseThatWasLeftOpensNoScreen) {
    Stand(Type::BuilderHut, {20, 20});
    Visit(true);
    Machine->SetToNone();
    Services.Resolve<BaseViewStateSignal>().Fire(State::EditingBase);
    EXPECT_EQ(Machine->CurrentState(), State::None);
    EXPECT_EQ(Services.Resolve<MainUIViewModel>().GetActiveViews(), QList<ViewModel*>());
}

TEST_F(BaseViewStatesTest, ABaseIsLoadedAnewFromInsideIt) {
    Stand(Type::BuilderHut, {20, 20});
    Visit(true);
    auto& signal = Services.Resolve<BaseViewStateSignal>();
    auto& module = Services.Resolve<GameStateSignal>();
    for (const GameState current : {GameState::BaseView, GameState::MappingView}) {
        module.Fire(current);
        signal.Fire(State::None);
        signal.Fire(State::Init);
        for (int frame = 0; frame < 30; ++frame) Frame();
        EXPECT_EQ(Machine->CurrentState(),
                  current == GameState::BaseView ? State::PlayerBaseView : State::None);
    }
}

// Also if they had to buy runes for it.
TEST_F(BaseViewStatesTest, WhoeverLackedABuilderThenPlacesWhatTheyWanted) {
    const Building hut = Stand(Type::BuilderHut, {20, 20});
    auto& signal = Services.Resolve<BaseViewStateSignal>();
    const struct {
        bool BuysRunes;
        float SecondsLeft;
        State Next, Last;
    } ways[] = {
        {false, -1, State::PlayerBaseView, State::EditingBase},
        {true, -1, State::PlayerBaseView, State::EditingBase},
        {false, 60, State::BuildMenu, State::BuildMenu}, // they gave it up
        {false, -1, State::UserProfile, State::UserProfile},
    };
    for (const auto& way : ways) {
        Visit(true);
        Editing.HasPlaced = false;
        Construct(hut, 2, 60);
        signal.Fire(State::BuildMenu);
        signal.Fire(State::ApplySpeedUpTimer);
        if (way.BuysRunes) {
            signal.Fire(State::InAppPurchaseShop);
            signal.Fire(State::ApplySpeedUpTimer);
        }
        Construct(hut, 2, way.SecondsLeft);
        signal.Fire(way.Next);
        for (int frame = 0; frame < 3; ++frame) Frame();
        EXPECT_EQ(Machine->CurrentState(), way.Last) << way.BuysRunes << ToString(way.Next);
    }
}

TEST_F(BaseViewStatesTest, ATutorialLeadsThroughItsOwnScreens) {
    Tutorial.IsRunning = true;
    EXPECT_EQ(Visit(true), State::TutorialDynamic);
    Tutorial.Wanted = uint32_t(State::TutorialBlank);
    const auto wanted = std::make_shared<TutorialWantSubStateWatcher>();
    Tutorial.OnTutorialWantsSubState.Raise(wanted);
    Frame();
    EXPECT_EQ(Machine->CurrentState(), State::TutorialBlank);
    EXPECT_EQ(Visit(false), State::TutorialDynamic);
    EXPECT_FALSE(wanted->IsDoneChangingToWantedState()); // it waits for the player's own base
    EXPECT_EQ(Visit(true), State::TutorialDynamic);
    EXPECT_TRUE(wanted->IsDoneChangingToWantedState());

    Tutorial.Current->Expected = uint32_t(State::BuildMenu);
    auto& signal = Services.Resolve<BaseViewStateSignal>();
    signal.Fire(State::TutorialStandby);
    signal.Fire(State::Upgrade);
    EXPECT_EQ(Machine->CurrentState(), State::TutorialStandby);
    EXPECT_EQ(Dialogs.LastMessage, "Build a house first");
    signal.Fire(State::BuildMenu);
    EXPECT_EQ(Machine->CurrentState(), State::BuildMenu);
}

TEST_F(BaseViewStatesTest, ATutorialDoesNotWaitForAPlayerWhoHasLeft) {
    Tutorial.IsRunning = true;
    Visit(true);
    Services.Resolve<BaseViewStateSignal>().Fire(State::TutorialStandby); // no step can begin
    const auto wanted = std::make_shared<TutorialWantSubStateWatcher>();
    Tutorial.OnTutorialWantsSubState.Raise(wanted);
    for (const bool hasLeft : {false, true}) {
        if (hasLeft) Machine->SetToNone();
        for (int frame = 0; frame < 5; ++frame) Frame();
        EXPECT_EQ(wanted->IsDoneChangingToWantedState(), hasLeft);
    }
}

TEST_F(BaseViewStatesTest, ABaseThatCannotBeShownLeadsBackToTheMap) {
    std::string led;
    Services.Resolve<GameStateSignal>().Subscribe(nullptr, [&](GameState state) { led += ToString(state); });
    Services.Resolve<ResetSignal>().Subscribe(nullptr, [&] { led += " reset"; });
    Provider.IsBroken = true;
    Visit(true);
    EXPECT_EQ(led, "MappingView");
    EXPECT_EQ(Dialogs.LastMessage, "Unable to view base");
    Tutorial.IsRunning = true;
    Visit(true);
    EXPECT_EQ(led, "MappingView reset");
}

TEST_F(BaseViewStatesTest, ThePlayerGetsOneHintOnArriving) {
    Stand(Type::BuilderHut, {20, 20});
    const Building greatHall = Stand(Type::CenterTower, {10, 10}, 4);
    greatHall->BuildCost.Add(2, {{ResourceItemTypeEnum::Gold, 500}});
    auto& badges = Services.Resolve<IAlertIconService>();
    badges.Setup({std::make_shared<AlertIcon>(AlertTypeEnum::UpgradeGreatHall, 1),
                  std::make_shared<AlertIcon>(AlertTypeEnum::ReferralPopup, 1)});
    const auto comeHome = [&] {
        Services.Resolve<BaseViewStateSignal>().Fire(State::PlayerBaseView);
        Frame(1.1f);
    };
    const auto count = [&](AlertTypeEnum type) { return badges.CheckActiveAlertIcons({type}).Value(); };
    Dialogs.Closed.Resolve();

    // The hints are counted whatever screen comes first.
    Own(ResourceItemTypeEnum::Gold, 499);
    EXPECT_EQ(Visit(true, EntryIntentEnum::BuildMenuBase), State::BuildMenu);
    BaseViewStateSignal& signal = Services.Resolve<BaseViewStateSignal>();
    comeHome();
    EXPECT_EQ(count(AlertTypeEnum::UpgradeGreatHall), 1); // it cannot be paid yet
    const QList<ViewModel*> shown = Services.Resolve<MainUIViewModel>().GetActiveViews();
    EXPECT_EQ(shown, (QList<ViewModel*>{&Services.Resolve<BaseHudViewModel>(),
                                        &Services.Resolve<ResourceBarsViewModel>()}));
    for (ViewModel* screen : shown) EXPECT_EQ(ViewFaults(*screen), "");

    Own(ResourceItemTypeEnum::Gold, 500);
    signal.Fire(State::BuildMenu);
    comeHome();
    EXPECT_EQ(count(AlertTypeEnum::UpgradeGreatHall), 0);
    auto& upgrade = *Services.Resolve<UpgradeViewModel>().GetUpgradeButtonAlertIcon();
    EXPECT_TRUE(upgrade.GetIsActive()); // the way there is lit until the player takes another one
    EXPECT_EQ(count(AlertTypeEnum::ReferralPopup), 1);
    EXPECT_EQ(Machine->CurrentState(), State::PlayerBaseView);
    signal.Fire(State::BuildMenu);
    EXPECT_FALSE(upgrade.GetIsActive());
    comeHome();
    EXPECT_EQ(Machine->CurrentState(), State::ReferralPopup);
}

// The first two battles of a newcomer, as a tutorial asks for them.
struct FirstBattlesTest : BaseViewStatesTest {
    FirstBattlesTest()
        : BaseViewStatesTest([this](Container& services) {
              services.Bind<BaseViewer>().ToInstance(*Viewer);
              services
                  .BindEach<TutorialBarbarianBaseProvider, BattleEnterSignal, OnBaseNodePointerUpSignal,
                            OnHoverOverNodeSignal, OnBaseNodePointerDownSignal, OnClickedOutsideOfGridSignal,
                            IApiClientEmpires, IApiClientTile, InputEvents, OnBattleItemTypeSelectedSignal>();
              services.Bind<IBaseViewPlatform>().To<NoScenery>();
              services
                  .BindEach<WorldOverlays, OnBaseNodeClicked, TutorialLights, BuilderPassRunes,
                            TimerViewModel, EditBuildingViewModel, EditBuilderPassSubscriptionButtonViewModel,
                            FunctionButtonUpdatedSignal, SecondaryFunctionButtonUpdatedSignal>();
              services.Bind<IAdBoostConfirmation>().To<AdBoostConfirmationViewModel>();
              services.Bind<EditCancelConfirmViewModel>().ToMethod<EditCancelConfirmViewModel>(
                  AddedTo<EditCancelConfirmViewModel>(World.Add("Confirm")));
              InstallBattle(services);
              InstallBaseTutorial(services);
          }) {
        Services.Resolve<IPlayerProfile>().Setup(PlayerInfo());
        Services.Resolve<IArmyProvider>().Setup(std::make_shared<Army>());
    }

    // Until the step is over.
    void Take(
        State step, const std::function<void()>& act = [] {}) {
        const auto watcher = std::make_shared<TutorialWantSubStateWatcher>();
        Tutorial.Wanted = uint32_t(step);
        Tutorial.OnTutorialWantsSubState.Raise(watcher);
        for (int i = 0; i < 3; ++i) PassFrame();
        act();
        for (int i = 0; i < 20'000 && !watcher->IsDoneChangingToWantedState(); ++i) PassFrame();
        EXPECT_TRUE(watcher->IsDoneChangingToWantedState()) << ToString(step);
    }
    void WaitFor(
        State expected, const std::function<void()>& act = [] {}) {
        Tutorial.Current->Expected = uint32_t(expected);
        Take(State::TutorialStandby, act);
    }
    void PassFrame() {
        Frame(0.1f);
        dynamic_cast<ITickable&>(Services.Resolve<IBattleHandler>()).Tick();
        auto& stars = Services.Resolve<BattleStarsViewModel>();
        while (stars.StarsToFinishMoving() > 0) stars.SetStarFinishedMoving(); // as the view calls back
        std::this_thread::yield();
    }
};

TEST_F(FirstBattlesTest, LeadFromTheRaidToTheVictory) {
    Stand(Type::CenterTower, {14, 14}, 4)->BuildingHp = {{1, 400}};
    Stand(Type::Turret, {20, 20})->BuildingHp = {{1, 400}};
    Tutorial.IsRunning = true;
    ASSERT_EQ(Visit(true), State::TutorialDynamic);
    Take(State::TutorialBarbarianAttackScene);
    EXPECT_TRUE(Machine->IsFighting());
    WaitFor(State::TutorialDynamic);
    EXPECT_FALSE(Machine->IsFighting());
    Take(State::TutorialBaseHeal);

    Take(State::TutorialBarbarianRetaliationScout);
    EXPECT_EQ(Viewer->BaseBuildingControllers().size(), 2u);
    WaitFor(State::Battle, [this] {
        auto& camp = Services.Resolve<EnemyBaseTutorialViewModel>();
        EXPECT_EQ(ViewFaults(camp), "");
        camp.ReturnToMap();
        EXPECT_EQ(Dialogs.LastMessage, "Attack the barbarians before returning to map");
        camp.BaseViewStateBattlePrep();
    });
    Take(State::TutorialBarbarianRetaliationStart);
    Take(State::TutorialBarbarianRetaliationBattle); // in which nobody does anything
    Take(State::TutorialBattleVictory, [this] {
        auto& victory = Services.Resolve<VictoryTutorialViewModel>();
        EXPECT_EQ(ViewFaults(victory), "");
        victory.ReturnToMapView();
    });
    for (int i = 0; i < 10; ++i) PassFrame();
    EXPECT_EQ(Machine->CurrentState(), State::TutorialDynamic);
    EXPECT_TRUE(Viewer->TryGetBaseBuildingController({20, 20})); // at home
}

TEST_F(FirstBattlesTest, AreReachedWhateverThePlayerCannotDo) {
    Stand(Type::CenterTower, {14, 14}, 4);
    Tutorial.IsRunning = true;
    ASSERT_EQ(Visit(true), State::TutorialDynamic);
    for (const State step :
         {State::TutorialBarbariansIncoming, State::TutorialBuildMenuTurret,
          State::TutorialBarbarianAttackScene, State::TutorialBuildMenuBarracks,
          State::TutorialWaitForRuneCompletion, State::TutorialGHUpgradeShowArrowBuildingAndButtons}) {
        Take(step);
        WaitFor(State::EditingBase);
    }
    // The wood may be gone while the player looks at the menu.
    Offer(Type::Turret);
    Own(ResourceItemTypeEnum::Wood, 400);
    Take(State::TutorialBuildMenuTurret);
    EXPECT_TRUE(Services.Resolve<MainUIViewModel>().GetActiveViews().contains(
        &Services.Resolve<BuildMenuViewModel>()));
    WaitFor(State::EditingBase, [this] {
        for (int i = 0; i < 30; ++i) PassFrame();
        EXPECT_EQ(Machine->CurrentState(), State::TutorialStandby);
        Own(ResourceItemTypeEnum::Wood, 0);
    });
}

} // namespace
} // namespace Palvo
