#include "api/records/Conversions.h"
#include "api/records/army/Army.h"
#include "api/records/army/Battle.h"
#include "api/records/player/Player.h"
#include "battle/BattleFactory.h"
#include "battle/BattleInputConversions.h"
#include "battle/BattleInputJson.h"
#include "engine/contracts/InputEvents.h"
#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "foundation/CultureProviderBridge.h"
#include "modules/base/battle/BattleFactoryBattleHandler.h"
#include "modules/base/battle/EnemyResources.h"
#include "modules/base/battle/IBattleViews.h"
#include "modules/base/battle/SimpleBattlePositioner.h"
#include "modules/base/battle/attack/AttackBattle.h"
#include "modules/base/battle/attack/DefaultScoutInfoProvider.h"
#include "modules/base/battle/attack/Deployment.h"
#include "modules/base/battle/attack/EnemyBaseViewModel.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/battle/replay/BattleReplayProviderBridge.h"
#include "modules/base/battle/replay/BattleReplayViewModel.h"
#include "modules/base/battle/replay/FightCamera.h"
#include "modules/base/battle/tutorial/TutorialAttackBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialDefenseBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialScoutInfoProvider.h"
#include "modules/base/contracts/IMatchmakingInterstitial.h"
#include "modules/base/data/TutorialBarbarianBaseProvider.h"
#include "modules/base/screens/tests/ScreensFixture.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/tests/BaseViewFakes.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Army.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/NoWarResults.h"
#include "stores/army/IArmyProvider.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/contracts/IInterstitialService.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/toolkit/ButtonLock.h"

#include <fstream>
#include <iterator>
#include <random>
#include <thread>

namespace Palvo {
namespace {

using namespace Battle;

BattleInput ReadStoredBattle(const std::string& name) {
    std::ifstream file(CONTENT_FOLDER "/battles/" + name + ".json", std::ios::binary);
    return ReadBattleInput(std::string(std::istreambuf_iterator<char>(file), {}));
}

BattleInput ReadSent(const BattleInputProto& message) {
    return To<BattleInput>(To<BattleInputData>(message));
}

struct UnseenBattle : IBattleViews {
    int Rings = 0;
    bool IsOutlined = false;
    float LeastHealth = 1; // the share that the worst building has left
    Cell LastPlace;        // of the first attacker
    void Begin(const BattleFrame&) override {}
    void Show(const BattleFrame& frame) override {
        LeastHealth = 1;
        for (const BattleSnapshot::Building& building : frame.Snapshot.Buildings)
            LeastHealth = std::min(LeastHealth, building.CurHealth / building.MaxHealth);
        if (!frame.Snapshot.AttackingUnits.empty()) LastPlace = frame.Snapshot.AttackingUnits[0].GridPosition;
    }
    void AddSpell(const BattleSpellEntry&, const SpellLevelStat&) override {}
    void AddSummoningTree(Cell, float) override {}
    void End() override {}
    void SetOutlined(bool isOutlined) override { IsOutlined = isOutlined; }
    void ShowDeploymentRing(GridPosition) override { ++Rings; }
};

// The player before the base of an enemy, and a server that fights each battle again.
struct AttackTest : ScreensFixture {
    Frames Loop;
    Scene World{Loop};
    VisualSet Visuals;
    SceneObject& Rig = World.Add("Rig");
    FakeInput Input;
    InputEvents Device;
    FakeUiHitTest Ui;
    FakeModels Models;
    UnseenBattle Views;
    NoBaseViewer Nowhere;
    SimpleBattlePositioner Positioner{Nowhere};
    TickableCountLerpController Counter{Time};
    struct : IInterstitialService {
        bool CanShowInterstitial() override { return false; }
        void IncrementTrigger() override {}
        void ResetTrigger() override {}
        Promise<Ref<InterstitialInfo>> GetInterstitial() override { return {}; }
    } Interstitials;
    struct : IMatchmakingInterstitial {
        std::string PictureName() override { return ""; }
    } Matchmaking;

    std::string Asked; // for what a verdict tells beside the outcome
    BattleCreation Creation;
    int Unequal = 0;
    std::map<BattleOutcome, int> Outcomes;
    Promise<Ref<BattleValidation>> Verdict;

    AttackTest() {
        Services.Bind<IInput>().ToInstance(Input);
        Services.Bind<InputEvents>().ToInstance(Device);
        Services.Bind<IUiHitTest>().ToInstance(Ui);
        Services.Bind<IModels>().ToInstance(Models);
        Services.Bind<Camera>().ToInstance(Rig.AddChild("Eye").Add<Camera>(Visuals));
        Services.Bind<BaseViewCamera>().ToMethod<BaseViewCamera>(AddedTo<BaseViewCamera>(Rig));
        Services.Bind<ICountLerpController>().ToInstance(Counter);
        BindTravel(Services);
        Services.Bind<IInterstitialService>().ToInstance(Interstitials);
        Services.Bind<IMatchmakingInterstitial>().ToInstance(Matchmaking);
        Services.Bind<IBattleViews>().ToInstance(Views);
        Services.Bind<ICultureProvider>().To<CultureProviderBridge>();
        Services.Bind<SimpleBattlePositioner>().ToInstance(Positioner);
        Declare<ButtonLock, BattleReplayBackIntentSignal, RetaliationSignal, BattleReplayViewModel,
                BattleStarsViewModel, VictoryViewModel, BattleViewModel, WorldButtonViewModel,
                EnemyBaseViewModel, Deployment, EnemyResources>();
        Services.Bind<IBattleReplayProvider>().To<BattleReplayProviderBridge>();
        Services.Bind<IBattleHandler>().To<BattleFactoryBattleHandler>();
        Services.Bind<IScoutInfoProvider>().To<DefaultScoutInfoProvider>();
        Services.Bind<IStrongholdWarAttackResults>().To<NoWarResults>();
        Services.Bind<IBattleKind>().To<AttackBattle>();

        Api.Quests.Get = [this] { return Asked += "quests ", Promise<Ref<QuestsRetrieve>>(); };
        Api.Crowns.Get = [this] { return Asked += "crowns ", Promise<int32_t>(); };
        Api.Rewards.Get = [] { return Promise<Ref<PlayerAchievements>>(); };
        Api.Inventory.Get = [] { return Promise<Ref<InventoryRetrieve>>(); };
        Api.Get = [] { return Promise<Ref<PlayerRetrieve>>(); };
        TileApi.Parcel.Base.Battle.Post = [this](auto&&...) { return Answered(Creation); };
        TileApi.Parcel.Base.Battle.Put = [this](uint32_t, uint32_t, uint32_t, const std::string&,
                                                const std::string&,
                                                const BattleValidateProtoRequest& request) {
            FightAgain(request);
            return Verdict;
        };
    }
    ~AttackTest() override { World.Clear(); } // while all that its objects use is there

    template <class T> T& The() { return Services.Resolve<T>(); }
    BattleFactoryBattleHandler& Handler() {
        return static_cast<BattleFactoryBattleHandler&>(The<IBattleHandler>());
    }

    // The base and the troops of a stored battle.
    void Scout(const std::string& name, int troopsOfEach, int spellsOfEach = 2) {
        const BattleInput stored = ReadStoredBattle(name);
        BattleRetrieve replay;
        replay.Input = To<BattleInputData>(To<BattleInputProto>(stored));
        replay.BattleEngineVersion = BattleEngine::Version();
        Api.Battle.Get = [replay](const std::string&) { return Answered(replay); };
        The<IBattleReplayProvider>().Initialize(name);
        ServerBase = *The<IBattleReplayProvider>().BaseFromReplay();
        ServerBase.ScoutRetrieve = std::make_shared<ScoutRetrieve>();
        ServerBase.ScoutRetrieve->AvailableResources = stored.AvailableResources;
        Creation = {};
        for (const auto& [cell, building] : ServerBase.ParcelBuildings) {
            building->ActiveAt = In(-3600);
            Creation.ParcelBuildings.push_back(building);
        }
        Creation.AvailableResources = Creation.TotalAvailableLoot = stored.AvailableResources;
        Creation.ExpirationTime = TimeSpan::FromMinutes(10);

        Army army;
        army.TroopStats = stored.TroopStats;
        for (const auto& [type, levels] : stored.TroopStats)
            for (int i = 0; i < troopsOfEach && type != TroopTypeEnum::SentryUnit; ++i) {
                const auto troop = std::make_shared<BarrackUnit>();
                troop->UnitType = type;
                troop->Id = ToString(type) + std::to_string(i);
                Creation.BarrackUnits.push_back(troop);
            }
        army.AvailableTroopUnits = Creation.BarrackUnits;
        The<IArmyProvider>().Setup(std::make_shared<Army>(army));
        const auto spellStats = std::make_shared<InventoryItemStats>();
        spellStats->ItemType = InventoryItemTypeEnum::SpellStats;
        spellStats->SpellStats = ReadStoredBattle("stronghold").SpellLevelStats;
        std::vector<InventoryItem> spells;
        for (const auto& [type, levels] : spellStats->SpellStats)
            spells.push_back({InventoryItemTypeEnum(type), uint32_t(spellsOfEach), 1, true});
        Creation.BattleCards = spells;
        Own({}, spells, {spellStats});

        Name("enemy", false, EntryIntentEnum::EnemyBaseView);
        Base().InitializeBase();
        Viewer.Controllers.clear();
        for (const auto& building : Creation.ParcelBuildings) Viewer.AddBuilding(building);
        The<IScoutInfoProvider>().Setup(ServerBase.ScoutRetrieve);
    }
    void PassFrame(float seconds) {
        Pass(seconds);
        The<Deployment>().Tick();
        Handler().Tick();
        while (The<BattleStarsViewModel>().StarsToFinishMoving() > 0) // as the view calls back
            The<BattleStarsViewModel>().SetStarFinishedMoving();
    }
    void WaitForStep() {
        for (int i = 0; i < 5; ++i) {
            PassFrame(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    void Touch(GridPosition cell, TouchPhase phase) {
        Input.Fingers = {FakeInput::Finger(Vector2(cell) * 50, phase)};
        if (phase == TouchPhase::Began) The<OnBaseNodePointerDownSignal>().Fire(cell);
        if (phase == TouchPhase::Ended) The<OnBaseNodePointerUpSignal>().Fire(cell);
    }
    void Tap(GridPosition cell) {
        Touch(cell, TouchPhase::Began);
        Touch(cell, TouchPhase::Ended);
    }

    // As the server does, and compares the last health of everybody.
    void FightAgain(const BattleValidateProtoRequest& request) {
        const auto fought = BattleFactory::CreateBattle(ReadSent(*request.ClientBattleInput), Time.Utc);
        while (fought->BattleState() != BattleState::Finished) fought->Tick(1);
        ++Outcomes[fought->BattleOutcome()];
        Unequal += Serializer::Serialize(To<BattleResultProto>(*fought)) !=
                   Serializer::Serialize(*request.ClientBattleResult);
        const auto verdict = std::make_shared<BattleValidation>();
        verdict->BattleOutcome = fought->BattleOutcome();
        verdict->ResourcesGained = {{ResourceItemTypeEnum::Gold, 77, 0}};
        Verdict = Promise<Ref<BattleValidation>>::Resolved(verdict);
    }
};

TEST_F(AttackTest, ShowsWhatThePlayerStoresWhileTheyScout) {
    Scout("village", 1);
    const auto gold = [&] {
        return The<BattleViewModel>().GetPlayerResources()->GetPlayerGold()->GetQuantityShown();
    };
    Resource stored{ResourceItemTypeEnum::Gold, 70};
    stored.ResourceMaxCapacity = 1000;
    The<GoldValueSignal>().Fire(stored);
    EXPECT_EQ(gold(), 70);
    ASSERT_TRUE(Handler().InitializeBattle().IsResolved());
    stored.ResourceValue = 900;
    The<GoldValueSignal>().Fire(stored);
    EXPECT_EQ(gold(), 70); // from now on it counts what is won
}

TEST_F(AttackTest, LeavesTheTreeOfTheLastWarBehind) {
    DeployBarViewModel& bar = The<BattleViewModel>().Deploy();
    bar.SetSummoningTreeButtonActive(true);
    Scout("village", 1);
    EXPECT_FALSE(bar.GetSummoningTreeButtonActive());
}

TEST_F(AttackTest, EndsByItselfAlone) {
    Scout("village", 1);
    const auto module = [this] { return The<GameStateSignal>().CurrentState(); };
    const GameState here = module();
    ASSERT_TRUE(Handler().InitializeBattle().IsResolved());
    The<Travel>().ToMap(MapEntryIntentEnum::GoToEmpires); // by news that came late
    EXPECT_EQ(module(), here);
    Handler().DeinitializeBattle();
    The<Travel>().ToMap();
    EXPECT_EQ(module(), GameState::MappingView);
}

TEST_F(AttackTest, IsNotWonBecauseTheAnswerLacksTheBase) {
    Scout("village", 1);
    Creation = {};
    EXPECT_TRUE(Handler().InitializeBattle().IsRejected());
}

// Whatever the frames last and however the battle ends, the server comes to the same result.
TEST_F(AttackTest, EndsAsItDoesForTheServer) {
    std::minstd_rand random(11);
    const auto any = [&random](int count) { return int(random() % uint32_t(count)); };
    int quits = 0;
    for (int battle = 0; battle < 100; ++battle) {
        SCOPED_TRACE(battle);
        Scout(battle % 10 == 0 ? "stronghold" : "village", battle % 4 == 1 ? 25 : 1 + any(4));
        ASSERT_TRUE(Handler().InitializeBattle().IsResolved());
        const int before = Unequal;
        const float frame = battle % 3 == 0 ? 1 / 20.0f : 1 / 120.0f;
        const int surrenderIn = any(4) == 0 ? any(900) : -1, quitIn = any(4) == 0 ? any(900) : -1;
        States.clear();
        for (int i = 0; States != "Victory "; ++i) {
            ASSERT_LT(i, 200'000);
            if (i == surrenderIn) Handler().SurrenderBattle();
            if (i == quitIn) {
                ++quits;
                Device.Quitting.Raise();
                break;
            }
            if (any(battle % 4 == 1 ? 5 : 25) == 0) {
                auto& bar = The<BattleViewModel>().Deploy();
                const int choice = any(int(bar.PreparedTroops().Count() + bar.PreparedSpells().Count()));
                const int spell = choice - int(bar.PreparedTroops().Count());
                The<OnBattleItemTypeSelectedSignal>().Fire(
                    ItemTypeEnum(spell < 0 ? bar.PreparedTroops()[size_t(choice)].GetTroopType()
                                           : bar.PreparedSpells()[size_t(spell)].GetSpellItemType()));
                Tap({any(34) - 1, any(34) - 1});
            }
            PassFrame(battle % 3 == 1 ? float(any(60)) / 1000 : frame); // also without elapsed time
            if (any(4) == 0) std::this_thread::yield();
        }
        EXPECT_EQ(Unequal, before);
        Handler().DeinitializeBattle();
    }
    EXPECT_GT(quits, 5);
    EXPECT_GT(Outcomes[BattleOutcome::Defeat], 5);
    EXPECT_GT(Outcomes[BattleOutcome::ThreeStarVictory], 5);
}

TEST_F(AttackTest, PlacesWhatTheFingerAsksFor) {
    Scout("village", 3);
    ASSERT_TRUE(Handler().InitializeBattle().IsResolved());
    auto& scout = The<IScoutInfoProvider>();
    const auto left = [&scout] { return scout.CurrentTroopCount(TroopTypeEnum::Axeman); };
    The<OnBattleItemTypeSelectedSignal>().Fire(ItemTypeEnum::Axeman);
    PassFrame(0.01f);
    EXPECT_TRUE(Views.IsOutlined);
    Tap({-1, -1});
    EXPECT_EQ(left(), 2);
    WaitForStep();
    EXPECT_FALSE(Views.IsOutlined);

    const auto slide = [this] { // it moves the camera
        Touch({-1, -1}, TouchPhase::Began);
        Touch({0, -1}, TouchPhase::Moved);
        for (int i = 0; i < 10; ++i) PassFrame(0.1f);
        Touch({0, -1}, TouchPhase::Ended);
    };
    slide();
    EXPECT_EQ(left(), 2);

    Touch({-1, -1}, TouchPhase::Began); // stays
    for (int i = 0; i < 3; ++i) PassFrame(0.05f);
    EXPECT_EQ(left(), 1);
    EXPECT_FALSE(The<BaseViewCamera>().CanMove);
    for (int i = 0; i < 9; ++i) PassFrame(0.05f);
    EXPECT_EQ(left(), 0);
    Touch({-1, -1}, TouchPhase::Ended);
    EXPECT_TRUE(The<BaseViewCamera>().CanMove);
    Tap({-1, -1});
    EXPECT_EQ(Dialogs.LastMessage, "No more Axeman Units!");

    The<OnBattleItemTypeSelectedSignal>().Fire(ItemTypeEnum::Archer);
    Tap(Creation.ParcelBuildings[0]->GridPos());
    EXPECT_EQ(Dialogs.LastMessage, "You cannot place troops here!");
    The<OnBattleItemTypeSelectedSignal>().Fire(ItemTypeEnum::HealSpell);
    slide();
    EXPECT_EQ(scout.CurrentSpellCount(SpellTypeEnum::HealSpell), 2);
    Tap(Creation.ParcelBuildings[0]->GridPos());
    Tap(Creation.ParcelBuildings[0]->GridPos()); // too soon
    EXPECT_EQ(scout.CurrentSpellCount(SpellTypeEnum::HealSpell), 1);
}

TEST_F(AttackTest, ShowsTheBaseAsItIsByNow) {
    Scout("village", 1);
    auto& buildings = Creation.ParcelBuildings;
    for (auto& building : buildings) building = std::make_shared<ParcelBuilding>(*building);
    buildings[0]->BuildingLevel = buildings[0]->BuildingLevel + 1;
    ++buildings[1]->LotId;
    buildings[2]->BuildingId = "new";
    const size_t before = Viewer.Controllers.size();
    ASSERT_TRUE(Handler().InitializeBattle().IsResolved());
    EXPECT_EQ(Viewer.Controllers[0]->ModelUpdates, 1);
    EXPECT_EQ(Viewer.Controllers[1]->MovedTo, GridPosition(buildings[1]->GridPos()));
    EXPECT_TRUE(Viewer.Controllers[2]->IsRemoved);
    ASSERT_EQ(Viewer.Controllers.size(), before + 1);
    EXPECT_EQ(Viewer.Controllers[before]->Building->BuildingId, "new");
    EXPECT_FALSE(Viewer.Controllers[3]->MovedTo || Viewer.Controllers[3]->IsRemoved);
}

TEST_F(AttackTest, ShowsTheServersVerdictOrSaysThatThereIsNone) {
    const auto fail = [this](const auto& error) {
        TileApi.Parcel.Base.Battle.Put = [error](auto&&...) {
            return Promise<Ref<BattleValidation>>::Rejected(error);
        };
    };
    enum Verdict { Confirmed, None, Refused };
    for (const Verdict verdict : {Confirmed, None, Refused}) {
        const bool isConfirmed = verdict == Confirmed;
        Scout("village", 1);
        if (verdict == None) fail(Error("The line is dead"));
        if (verdict == Refused) fail(ApiResponseException(ErrorTypeEnum::UnknownException));
        ASSERT_TRUE(Handler().InitializeBattle().IsResolved());
        Handler().SurrenderBattle();
        for (int i = 0; i < 200'000 && States != "Victory "; ++i) {
            PassFrame(0.02f);
            std::this_thread::yield();
        }
        EXPECT_EQ(States, "Victory ");
        States.clear();
        const auto& victory = The<VictoryViewModel>();
        EXPECT_FALSE(victory.GetIsVictory());
        EXPECT_EQ(victory.GetIsUnconfirmed(), !isConfirmed);
        EXPECT_EQ(victory.GetIsRefused(), verdict == Refused);
        EXPECT_EQ(victory.GetGoldRewards(), isConfirmed ? 77 : 0);
        EXPECT_EQ(std::exchange(Asked, ""), isConfirmed ? "" : "quests crowns ");
    }
}

TEST_F(AttackTest, WaitsForASilentServerAsLongAsThePlayerLikes) {
    Scout("village", 1);
    TileApi.Parcel.Base.Battle.Put = [](auto&&...) { return Promise<Ref<BattleValidation>>(); };
    ASSERT_TRUE(Handler().InitializeBattle().IsResolved());
    Handler().SurrenderBattle();
    auto& hud = The<BattleViewModel>();
    for (int i = 0; i < 200'000 && !hud.GetIsWaiting(); ++i) {
        PassFrame(0.02f);
        std::this_thread::yield();
    }
    PassFrame(9);
    EXPECT_FALSE(hud.GetCanStopWaiting());
    PassFrame(1);
    ASSERT_TRUE(hud.GetCanStopWaiting());
    hud.OnStopWaitingPressed();
    PassFrame(0.1f);
    EXPECT_EQ(States, "Victory ");
    EXPECT_TRUE(The<VictoryViewModel>().GetIsUnconfirmed());
    EXPECT_TRUE(hud.GetIsWaiting()) << "the button to retreat would come back";
    hud.ResetView(); // as whoever leaves the result does
    EXPECT_FALSE(hud.GetIsWaiting() || hud.GetCanStopWaiting());
}

TEST_F(AttackTest, TellsWhoWasAwayForTooLong) {
    const std::pair<float, const char*> absences[] = {
        {60, ""}, {450, "Retreated!"}, {545, "Lost Connection!"}};
    for (const auto& [seconds, title] : absences) {
        Scout("village", 2);
        ASSERT_TRUE(Handler().InitializeBattle().IsResolved());
        const auto left = The<IScoutInfoProvider>().CurrentTroopCount(TroopTypeEnum::Axeman);
        The<IArmyProvider>().ReSetupAvailableBarrackUnits({}); // what changes now is not of this battle
        EXPECT_EQ(The<IScoutInfoProvider>().CurrentTroopCount(TroopTypeEnum::Axeman), left);
        WaitForStep();
        Dialogs.LastTitle.clear();
        Time.Advance(seconds);
        static_cast<AttackBattle&>(The<IBattleKind>()).OnGainedFocus();
        EXPECT_EQ(Dialogs.LastTitle, title);
        Handler().DeinitializeBattle();
    }
    EXPECT_EQ(The<GameStateSignal>().CurrentState(), GameState::MappingView);
}

TEST_F(AttackTest, AttacksOnlyWithAnArmyAndABaseThatIsReady) {
    Scout("village", 1);
    auto& enemy = The<EnemyBaseViewModel>();
    EXPECT_EQ(ViewFaults(enemy), "");
    ServerBase.ScoutRetrieve->CooldownElapsedAt = In(1);
    The<IScoutInfoProvider>().Setup(ServerBase.ScoutRetrieve);
    enemy.BaseViewStateBattlePrep();
    EXPECT_EQ(Dialogs.LastMessage, "Cannot attack base, player was attacked too recently.");
    Pass(2);
    enemy.BaseViewStateBattlePrep();
    EXPECT_EQ(States, "Battle ");
    The<IArmyProvider>().ReSetupAvailableBarrackUnits({});
    enemy.BaseViewStateBattlePrep();
    EXPECT_EQ(Dialogs.LastMessage, "No army to attack. Recruit troops at your barracks");
}

// The first battles of a newcomer, on the camp of the barbarians. The server may not hear of them.
struct StagedBattleTest : AttackTest {
    StagedBattleTest() {
        Services.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>();
        Declare<FightCamera, VictoryTutorialViewModel, TutorialScoutInfoProvider, TutorialAttackBattleHandler,
                TutorialDefenseBattleHandler>();
        TileApi.Parcel.Base.Battle.Post = [](auto&&...) {
            ADD_FAILURE() << "The server was asked";
            return Promise<Ref<BattleCreation>>();
        };
        for (const auto& [cell, building] :
             The<TutorialBarbarianBaseProvider>().InitializeBase().Value()->ParcelBuildings)
            Viewer.AddBuilding(building);
        The<IArmyProvider>().Setup(std::make_shared<Army>());
        The<IPlayerProfile>().Setup(PlayerInfo());
    }
    void FightToTheEnd() {
        States.clear();
        for (int i = 0; States != "TutorialDynamic "; ++i) {
            ASSERT_LT(i, 100'000);
            PassFrame(0.05f);
            std::this_thread::yield();
        }
    }
};

TEST_F(StagedBattleTest, ARaidEndsAndTheBaseIsWholeAgain) {
    auto& raid = The<TutorialDefenseBattleHandler>();
    EXPECT_TRUE(raid.HealBase().IsResolved()); // nobody has been there
    for (const bool hasTurret : {true, false}) {
        if (!hasTurret) {
            std::erase_if(Viewer.Controllers,
                          [](const auto& one) { return one->Building->ParcelBuildingType == Type::Turret; });
            Viewer.AddBuilding(Make(Type::House, "in the way", {10, 10}));
            Viewer.Controllers.back()->Building->BuildingHp = {{1, 50}};
        }
        ASSERT_TRUE(Handler().InitializeBattle(raid).IsResolved());
        for (Views.LastPlace = {}; Views.LastPlace == Cell();) WaitForStep();
        EXPECT_LT(Views.LastPlace.Distance(hasTurret ? Cell(40, 40) : Cell(32, 56)), 3);
        FightToTheEnd();
        if (hasTurret)
            EXPECT_GT(Views.LeastHealth, 0.5f);
        else
            EXPECT_EQ(Views.LeastHealth, 0);
        const Promise<> healed = raid.HealBase();
        for (int i = 0; i < 25; ++i) {
            PassFrame(0.1f);
            Counter.Tick();
        }
        EXPECT_TRUE(healed.IsResolved());
        EXPECT_GT(Views.LeastHealth, 0.9f); // the last that was seen of it
    }
}

TEST_F(StagedBattleTest, TenAxemenWinWhateverTheyDo) {
    auto& scout = The<TutorialScoutInfoProvider>();
    const auto& victory = The<VictoryTutorialViewModel>();
    for (const int axemen : {10, 0}) {
        ASSERT_TRUE(scout.Setup().IsResolved());
        ASSERT_TRUE(Handler().InitializeBattle(The<TutorialAttackBattleHandler>()).IsResolved());
        for (int i = 0; i < axemen; ++i) {
            EXPECT_EQ(scout.CurrentTroopCount(TroopTypeEnum::Axeman), 10 - i);
            Tap({10, 10});
        }
        if (axemen > 0) {
            Tap({10, 10});
            EXPECT_EQ(Dialogs.LastMessage, "No more Axeman Units!");
        }
        FightToTheEnd();
        EXPECT_TRUE(victory.GetIsVictory());
        EXPECT_EQ(victory.GetGoldRewards(), 1000);
    }
}

} // namespace
} // namespace Palvo
