#include "api/records/inventory/Inventory.h"
#include "core/Container.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "screens/Navigator.h"
#include "screens/army/ArmyFrameSubViewModel.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/BarracksViewModel.h"
#include "screens/army/InstallArmy.h"
#include "screens/army/SoldierInfoViewModel.h"
#include "screens/army/SpellInfoViewModel.h"
#include "screens/army/TrainingGroundViewModel.h"
#include "screens/army/TroopUpgradingViewModel.h"
#include "screens/tests/BindTravel.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeBaseProvider.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"
#include "ui/ErrorNotices.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/tests/FakeDialogService.h"
#include "ui/tests/FakeSounds.h"
#include "ui/toolkit/EventSoundHandler.h"

namespace Palvo {
namespace {

using enum TroopTypeEnum;

struct StockedInventory : FakePlayerInventory {
    std::vector<InventoryItem> Items;
    bool IsLate = false;
    Ref<InventoryItemStats> Spells = std::make_shared<InventoryItemStats>();
    Promise<InventoryItem> Upgraded;

    Promise<std::vector<InventoryItem>> GetInventoryItems() override {
        return IsLate ? Promise<std::vector<InventoryItem>>()
                      : Promise<std::vector<InventoryItem>>::Resolved(Items);
    }
    Promise<std::vector<Resource>> GetResourceItems() override {
        return Promise<std::vector<Resource>>::Resolved(
            std::vector<Resource>{{ResourceItemTypeEnum::Gold, 500}});
    }
    Promise<Ref<InventoryItemStats>> GetInventoryItemStats(InventoryItemTypeEnum) override {
        return Promise<Ref<InventoryItemStats>>::Resolved(Spells);
    }
    Promise<InventoryItem> UpgradeInventoryItem(InventoryItemTypeEnum) override { return Upgraded; }
    void Set(InventoryItemTypeEnum type, uint32_t count, uint32_t level = 1) {
        std::erase_if(Items, [type](const InventoryItem& item) { return item.ItemType == type; });
        Items.push_back({type, count, level});
        OnInventoryItemsChanged.Raise(Items);
    }
    void Set(TroopTypeEnum troop, uint32_t count, uint32_t level = 1) {
        Set(InventoryItemTypeEnum(troop), count, level);
    }
};

struct ArmyScreensTest : StoreFixture {
    Container Services;
    StockedInventory Inventory;
    ArmyProviderBridge Troops{Api, Logout, Timers};
    SpellServiceBridge Spells{Inventory, Api};
    FakeBaseProvider Base;
    FakeAlertIcons Alerts;
    FakeTutorial Tutorial;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeSoundProvider Sounds;
    FakeSoundService SoundService;
    TickableCountLerpController Counts{Time};

    ArmyScreensTest() {
        const auto army = std::make_shared<Army>();
        const std::tuple<TroopTypeEnum, float, int> kinds[] = {
            {Axeman, 1, 3}, {Archer, 14, 5}, {Raider, 1.5f, 20}, {Dragon, 8, 1}};
        for (const auto& [type, range, cards] : kinds)
            for (uint32_t level = 1; level <= 3; ++level) {
                TroopUnit& unit = army->TroopStats[type][level];
                unit = {.TroopType = type,
                        .Range = range,
                        .Damage = 10.f * level,
                        .Hp = 100 * int(level),
                        .HitSpeed = 3,
                        .IsMercenary = true,
                        .ArmySpace = 1,
                        .CardsRequiredForUpgrade = cards};
                unit.UpgradeRequiredItems = {{InventoryItemTypeEnum::TrainingScroll, 2}};
                unit.BarracksCost = {{ResourceItemTypeEnum::Gold, 50}};
            }
        army->TroopStats[SentryUnit][1].TroopType = SentryUnit;
        army->AvailableTroopUnits = {
            std::make_shared<BarrackUnit>(BarrackUnit{Axeman, In(-9), In(-10), "a"})};
        army->TrainingTroopUnits = {std::make_shared<BarrackUnit>(BarrackUnit{Archer, In(10), In(0), "b"}),
                                    std::make_shared<BarrackUnit>(BarrackUnit{Axeman, In(20), In(10), "c"})};
        Troops.Setup(army);
        Inventory.Spells->SpellStats[SpellTypeEnum::HealSpell][1].ArmySpace = 2;
        Inventory.Items = {{InventoryItemTypeEnum(Axeman), 7, 1},
                           {InventoryItemTypeEnum::HealSpell, 2, 1, true}};
        Api.InBarracks.Put = [](ItemTypeEnum) { return Promise<>::Resolved(); };

        Services.Bind<IPlayerInventory>().ToInstance(Inventory);
        Services.Bind<IArmyProvider>().ToInstance(Troops);
        Services.Bind<ISpellService>().ToInstance(Spells);
        Services.Bind<IBaseProvider>().ToInstance(Base);
        Services.Bind<IAlertIconService>().ToInstance(Alerts);
        Services.Bind<ITutorialService>().ToInstance(Tutorial);
        Services.Bind<ITextProvider>().ToInstance(Texts);
        Services.Bind<IDialogService>().ToInstance(Dialogs);
        Services.Bind<ISoundProvider>().ToInstance(Sounds);
        Services.Bind<ISoundService>().ToInstance(SoundService);
        Services.Bind<ICountLerpController>().ToInstance(Counts);
        Services.Bind<PromiseTimerRunner>().ToInstance(Timers);
        BindTravel(Services);
        Services.BindEach<Navigator, EventSoundHandler, ErrorNotices>();
        InstallArmy(Services);
    }
    template <class T> T& Get() { return Services.Resolve<T>(); }
    void BuildTrainingGround(uint32_t level, uint32_t cap) {
        const Ref<ParcelBuilding> ground = Base.Add(ParcelBuildingTypeEnum::TrainingGround, {0, 0});
        ground->BuildingLevel = level;
        ground->TroopLevelsCap.Set(level, cap);
    }
    void Count(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.25f) {
            Pass(0.25f);
            Counts.Tick();
        }
    }
};

TEST_F(ArmyScreensTest, ShowEverythingWithoutFaults) {
    auto& barracks = Get<BarracksViewModel>();
    Get<IBarracksHandler>().TryRefreshBarracks();
    ASSERT_EQ(barracks.ArmyListEntries().Count(), 1u);
    ASSERT_EQ(barracks.EquippedSpellEntries().Count(), 1u);
    ASSERT_TRUE(barracks.GetBarracksRecruitingQueueViewModel()->GetCurrentlyRecruiting());
    barracks.SetFallenTroops({QVariantMap{{"type", 11}, {"count", 2}}});
    barracks.CheckNewCards();
    EXPECT_TRUE(barracks.GetBlockUI());
    EXPECT_EQ(ViewFaults(barracks), "");

    auto& ground = Get<TrainingGroundViewModel>();
    ground.AllTroopsTabPressed();
    EXPECT_EQ(ViewFaults(ground), "");
    auto& soldier = Get<SoldierInfoViewModel>();
    soldier.OpenPageOf(Troops.GetTroopStat(Axeman, 1).Value());
    soldier.Refresh(true);
    EXPECT_EQ(ViewFaults(soldier), "");
    EXPECT_EQ(ViewFaults(Get<TroopUpgradingViewModel>()), "");
    EXPECT_EQ(ViewFaults(Get<ArmyFrameSubViewModel>()), "");
}

TEST_F(ArmyScreensTest, ListNobodyBeforeTheyKnowWhoIsThere) {
    Inventory.IsLate = true;
    auto& barracks = Get<BarracksViewModel>();
    auto& ground = Get<TrainingGroundViewModel>();
    ground.AllTroopsTabPressed();
    EXPECT_FALSE(barracks.GetIsKnown() || ground.GetIsKnown());
    EXPECT_EQ(barracks.RecruitListEntries().Count(), 0u); // else they would seem not to be found yet
    Inventory.Set(Archer, 4);
    ASSERT_TRUE(barracks.GetIsKnown() && ground.GetIsKnown());
    EXPECT_EQ(barracks.RecruitListEntries().Count(), 4u);
    EXPECT_EQ(ground.ListEntries().Count(), 2u);
}

TEST_F(ArmyScreensTest, CountWhoWouldAttack) {
    auto& frame = Get<ArmyFrameSubViewModel>();
    EXPECT_EQ(frame.GetArmySizeText(), "[?/?]");
    Inventory.OnResourceItemsChanged.Raise({{ResourceItemTypeEnum::Troop, 9, 2}});
    EXPECT_EQ(frame.GetArmySizeText(), "[3/2]"); // one troop, and a spell
    const auto unit = [&](TroopTypeEnum type) {
        return std::make_shared<BarrackUnit>(BarrackUnit{type, In(-1), In(-2), "x"});
    };
    Troops.ReSetupAvailableBarrackUnits({unit(Archer), unit(Archer), unit(Archer)});
    EXPECT_EQ(frame.AvailableTroops().Count(), 1u);
    EXPECT_EQ(frame.AvailableTroops()[0].GetCount(), 3);
    EXPECT_EQ(frame.GetArmySizeText(), "[4/2]"); // who has no room does not count
    frame.OnRecruitButtonClicked();
    EXPECT_EQ(Dialogs.LastMessage, "All barracks upgrading - Cannot Recruit Units");
}

TEST_F(ArmyScreensTest, RecruitUnlessAllBarracksAreUnderConstruction) {
    auto& barracks = Get<BarracksViewModel>();
    RecruitListEntryViewModel& axeman = barracks.RecruitListEntries()[0];
    const auto recruit = [&](DateTime levelAvailableAt) {
        Troops.UpdateBarrack(
            std::make_shared<PlayerBarrack>(PlayerBarrack{.LevelAvailableAt = levelAvailableAt}));
        axeman.SetAvailable(true);
        axeman.OnRecruitIconPressed();
        return barracks.GetBarracksRecruitingQueueViewModel()->GetTroopCount();
    };
    EXPECT_EQ(recruit(In(10)), 0);
    EXPECT_EQ(Dialogs.LastMessage, "All barracks upgrading - Cannot Recruit Units");
    EXPECT_EQ(recruit(In(-10)), 1);
}

TEST_F(ArmyScreensTest, BringTheFallenArmyAlsoToWhoWasElsewhereMeanwhile) {
    auto& barracks = Get<BarracksViewModel>();
    const Promise<Ref<ArmyFormationsRetrieve>> formations;
    Api.Army.Formations.Get = [&] { return formations; };
    barracks.FormationsTabPressed();
    barracks.Leave();
    const auto fallen = std::make_shared<ArmyFormationsRetrieve>();
    fallen->ArmyFormations = {{.FormationType = ArmyFormationEnum::LastFallenArmy, .Troops = {{Axeman, 2}}}};
    formations.Resolve(fallen);
    EXPECT_TRUE(barracks.GetHasFallenArmy());
    EXPECT_FALSE(barracks.GetIsAskingForFallenArmy());

    // Whoever has no connection is not told that nobody has fallen.
    Api.Army.Formations.Get = [] { return Promise<Ref<ArmyFormationsRetrieve>>::Rejected(Error("lost")); };
    barracks.FormationsTabPressed();
    EXPECT_FALSE(barracks.GetIsFallenArmyKnown());
}

TEST_F(ArmyScreensTest, OfferTheFallenArmyAgainWhenTheServerHasRefused) {
    const auto fallen = std::make_shared<ArmyFormationsRetrieve>();
    fallen->ArmyFormations = {{.FormationType = ArmyFormationEnum::LastFallenArmy,
                               .Troops = {{Axeman, 2}},
                               .IsRecruitable = true}};
    Api.Army.Formations.Get = [&] { return Promise<Ref<ArmyFormationsRetrieve>>::Resolved(fallen); };
    Inventory.OnResourceItemsChanged.Raise({{ResourceItemTypeEnum::Troop, 3, 9}});
    auto& barracks = Get<BarracksViewModel>();
    barracks.FormationsTabPressed();
    barracks.OnRecruitFallenTroopsButtonPressed();
    EXPECT_FALSE(barracks.GetFallenArmyRecruitable());
    dynamic_cast<ITickable&>(Get<IBarracksHandler>()).Tick();
    for (int frame = 0; frame < 4; ++frame) Pass(0.1f);
    EXPECT_TRUE(barracks.GetFallenArmyRecruitable());
}

TEST_F(ArmyScreensTest, LeaveTowardsTheMapUntilTheBaseIsEntered) {
    auto& barracks = Get<BarracksViewModel>();
    auto& gameState = Get<GameStateSignal>();
    Get<BarracksExitIntentSignal>().Fire(BarracksExitIntent::MappingMatchmakingScreen);
    barracks.OnExitButtonPressed();
    EXPECT_EQ(gameState.CurrentState(), GameState::MappingView);
    gameState.Fire(GameState::BaseView);
    barracks.OnExitButtonPressed();
    EXPECT_EQ(gameState.CurrentState(), GameState::BaseView);
}

TEST_F(ArmyScreensTest, SortTheCardsByWhatTheyAreWorth) {
    auto& ground = Get<TrainingGroundViewModel>();
    const auto shown = [&](void (TrainingGroundViewModel::*tab)()) {
        (ground.*tab)();
        std::string names;
        for (ViewModel* card : ground.ListEntries().Rows())
            names += ToString(static_cast<TrainingListEntryViewModel*>(card)->Type()) + " ";
        return names;
    };
    Inventory.Set(Archer, 5);    // one upgrade
    Inventory.Set(Raider, 10);   // none yet
    Inventory.Set(Dragon, 4, 3); // at the top
    EXPECT_EQ(shown(&TrainingGroundViewModel::AllTroopsTabPressed), "Axeman Archer Raider Dragon ");
    EXPECT_EQ(shown(&TrainingGroundViewModel::MeleeTabPressed), "Axeman Raider ");
    EXPECT_EQ(shown(&TrainingGroundViewModel::RangedTabPressed), "Archer Dragon ");
    Inventory.Set(Axeman, 2, 2);
    EXPECT_EQ(shown(&TrainingGroundViewModel::AllTroopsTabPressed), "Archer Raider Axeman Dragon ");
    for (const TroopTypeEnum troop : {Raider, Archer, Axeman}) Inventory.Set(troop, 1);
    EXPECT_EQ(shown(&TrainingGroundViewModel::AllTroopsTabPressed), "Axeman Archer Raider Dragon ");
}

TEST_F(ArmyScreensTest, NameANewCardAlsoWhenNothingElseIsKnownOfIt) {
    auto& barracks = Get<BarracksViewModel>();
    Get<IBarracksHandler>().TryRefreshBarracks();
    Texts.Texts = {{"Axeman", "Woodcutter"}};
    barracks.CheckNewCards();
    EXPECT_EQ(barracks.GetNewTroopName(), "Woodcutter");
}

TEST_F(ArmyScreensTest, TellWhyATroopCannotRise) {
    auto& soldier = Get<SoldierInfoViewModel>();
    const auto reason = [&](uint32_t level, uint32_t cards, uint32_t scrolls, uint32_t cap) {
        Inventory.Set(Axeman, cards, level);
        Inventory.Set(InventoryItemTypeEnum::TrainingScroll, scrolls);
        BuildTrainingGround(2, cap);
        soldier.OpenPageOf(Troops.GetTroopStat(Axeman, level).Value());
        soldier.Refresh(true);
        if (soldier.GetCanUpgrade()) return std::string();
        soldier.OnUpgradeNotAvailablePressed();
        return Dialogs.LastMessage;
    };
    EXPECT_EQ(reason(1, 3, 2, 2), "");
    EXPECT_EQ(reason(2, 0, 0, 2), "Level up your Training Ground to upgrade this unit!");
    EXPECT_EQ(reason(1, 2, 0, 2), "Find more cards of this unit!");
    EXPECT_EQ(reason(1, 3, 1, 2), "Find more Book of Training to upgrade this unit!");
    EXPECT_EQ(reason(3, 9, 9, 9), "Cannot upgrade unit!");
}

TEST_F(ArmyScreensTest, FollowALevelThatCameAfterAll) {
    auto& soldier = Get<SoldierInfoViewModel>();
    soldier.OpenPageOf(Troops.GetTroopStat(Axeman, 1).Value());
    soldier.Refresh(true);
    Inventory.Set(Axeman, 7, 2);
    EXPECT_EQ(soldier.GetCurrentLevel(), 2);
    EXPECT_EQ(soldier.GetCurrentHP(), 200);
}

TEST_F(ArmyScreensTest, CountUpToTheNewLevelOnce) {
    auto& soldier = Get<SoldierInfoViewModel>();
    auto& scene = Get<TroopUpgradingViewModel>();
    Inventory.Set(InventoryItemTypeEnum::TrainingScroll, 2);
    BuildTrainingGround(1, 5);
    soldier.OpenPageOf(Troops.GetTroopStat(Axeman, 1).Value());
    soldier.Refresh(true);
    soldier.OnUpgradeButtonPressed();
    soldier.Refresh(true);
    EXPECT_FALSE(soldier.GetCanUpgrade()); // while the server works on it
    Inventory.Upgraded.Reject(Error("The scroll is torn"));
    EXPECT_TRUE(soldier.GetCanUpgrade());
    Inventory.Upgraded = {};
    soldier.OnUpgradeButtonPressed();
    Inventory.Upgraded.Resolve(InventoryItem()); // the player has gone on to another page
    EXPECT_TRUE(soldier.GetCanUpgrade());

    scene.Setup({Axeman, "AXEMAN", 2, 3, 7, 5, 100, 100, 4, 3});
    scene.StartBarLerp();
    scene.StartHitpointLerp();
    Count(2.25f);
    EXPECT_EQ(scene.GetLevel(), 2);
    EXPECT_EQ(scene.GetHitpointsShown(), 200);
    Count(1.5f);
    EXPECT_EQ(scene.GetCardRatioText(), "7/5"); // what is left is enough for another level
    EXPECT_TRUE(scene.GetCanUpgrade());
    scene.Setup({Axeman, "AXEMAN", 3, 5, 0, 0});
    scene.StartBarLerp();
    Count(2.25f);
    EXPECT_EQ(scene.GetCardRatioText(), "MAXED!");
}

TEST_F(ArmyScreensTest, TellWhatASpellDoes) {
    using enum SpellTypeEnum;
    constexpr auto factor = BuffOperatorEnum::Multiplier;
    const auto seconds = [](double count) { return TimeSpan::FromSeconds(count); };
    Inventory.Spells->SpellStats[MegaHealSpell][1] = {
        .AoERange = 10, .AoEDuration = seconds(1), .AoEHealth = 1.3, .AoEOperator = factor};
    Inventory.Spells->SpellStats[FireballSpell][1] = {
        .AoERange = 20, .AoEDuration = seconds(0.5), .AoEAttackPower = 62.5};
    Inventory.Spells->SpellStats[RageSpell][1] = {
        .AoERange = 21, .AoEDuration = seconds(90), .AoEAttackPower = 1.25};
    Inventory.Spells->SpellStats[FreezeSpell][1] = {};
    Inventory.Spells->SpellStats[HealSpell][1] = {
        .AoERange = 10, .AoEDuration = seconds(60), .AoEHealth = 0.12, .AoEOperator = factor};
    auto& page = Get<SpellInfoViewModel>();
    const auto told = [&](SpellTypeEnum spell) {
        Get<SpellInfoViewModelSetupSignal>().Fire(spell);
        std::string text;
        for (const SpellInfoStatEntryViewModel* stat :
             {page.GetStatOne(), page.GetStatTwo(), page.GetRadius()})
            text += (stat->GetStatName() + " " + stat->GetStatValue() + ", ").toStdString();
        return text;
    };
    EXPECT_EQ(told(MegaHealSpell), "Healing Per Second 30%, Duration 1s, Radius Small, ");
    EXPECT_EQ(told(FireballSpell), "Damage 62.5, Duration Instant, Radius Medium, ");
    EXPECT_EQ(told(RageSpell), "Troop Attack Damage +25%, Duration 1m 30s, Radius Large, ");
    EXPECT_EQ(told(FreezeSpell), "Enemy Movement Speed 0%, Duration Instant, Radius Small, ");
    EXPECT_EQ(told(HealSpell), "Healing Per Second 12%, Duration 1m, Radius Small, ");
    EXPECT_EQ(page.GetSpellName(), "HealSpell");
    // One without figures shows none of another's, and is asked for again.
    EXPECT_EQ(told(MegaFreezeSpell), " ,  ,  , ");
    Inventory.Spells->SpellStats[MegaFreezeSpell][1].AoERange = 5;
    EXPECT_EQ(told(MegaFreezeSpell), "Enemy Movement Speed 0%, Duration Instant, Radius Small, ");
    EXPECT_EQ(ViewFaults(page), "");
}

TEST_F(ArmyScreensTest, SurviveOddFigures) {
    auto& soldier = Get<SoldierInfoViewModel>();
    TroopUnit odd{.TroopType = Wartlock, .Damage = 5, .Hp = -3};
    soldier.OpenPageOf(odd); // it has no figures, no card, and never hits
    soldier.Refresh(false);
    EXPECT_EQ(soldier.GetCurrentDPS(), 0);
    EXPECT_FALSE(soldier.GetCanUpgrade());
    Inventory.Set(Axeman, 1, 9); // a level that nobody knows
    Get<TrainingGroundViewModel>().AllTroopsTabPressed();
    EXPECT_EQ(Get<TrainingGroundViewModel>().ListEntries().Count(), 0);
    auto& barracks = Get<BarracksViewModel>();
    barracks.Initialize();
    barracks.RecruitListEntries()[0].OnRecruitIconPressed();
    EXPECT_EQ(Dialogs.LastMessage, "This troop has not been discovered.");
    barracks.SetArmyCapacity(4);
    barracks.SetArmySize(300);
    EXPECT_EQ(barracks.GetArmyBarText(), "300/10");
}

} // namespace
} // namespace Palvo
