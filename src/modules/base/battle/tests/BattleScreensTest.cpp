#include "api/records/army/Battle.h"
#include "api/records/map/MapEntity.h"
#include "battle/BattleFactory.h"
#include "modules/base/battle/EnemyResources.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/IBattleKind.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/battle/replay/BattleReplayProviderBridge.h"
#include "modules/base/battle/replay/BattleReplayViewModel.h"
#include "modules/base/screens/tests/ScreensFixture.h"
#include "screens/tests/BindTravel.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "ui/services/TickableCountLerpController.h"

namespace Palvo {
namespace {

struct BattleScreensTest : ScreensFixture {
    struct : IBattleHandler {
        float Scale = 1;
        std::string Asked;
        float BattleTimeScale() override { return Scale; }
        void SetBattleTimeScale(float scale) override { Scale = scale; }
        Promise<> InitializeBattle() override { return {}; }
        Promise<> InitializeBattle(IBattleKind&) override { return {}; }
        void DeinitializeBattle() override { Asked += "end "; }
        void SurrenderBattle() override { Asked += "surrender "; }
        bool IsFighting() const override { return false; }
    } Handler;
    TickableCountLerpController Counter{Time};
    BattleRetrieve Stored; // what the server answers
    std::string Modules;   // that were asked for

    BattleScreensTest() {
        Services.Bind<IBattleHandler>().ToInstance(Handler);
        BindTravel(Services);
        Services.Bind<ICountLerpController>().ToInstance(Counter);
        Declare<BattleReplayBackIntentSignal, BattleReplayViewModel, BattleStarsViewModel, VictoryViewModel,
                BattleViewModel, EnemyResources>();
        Services.Bind<IBattleReplayProvider>().To<BattleReplayProviderBridge>();
        Services.Resolve<GameStateSignal>().Subscribe(
            nullptr, [this](GameState state) { Modules += ToString(state) + " "; });
        Api.Battle.Get = [this](const std::string&) { return Answered(Stored); };

        Stored.BattleEngineVersion = Battle::BattleEngine::Version();
        Stored.BattleDuration = 90;
        Stored.AttackerUsername = "Ragna";
        Stored.Input.AvailableResources = {{ResourceItemTypeEnum::Gold, 1000, 0}};
        Stored.Input.BattleBuildingStats[ParcelBuildingTypeEnum::Treasury].BuildingSize = 3;
        AddEntry("full", {4, 4}, 200);
        AddEntry("half full", {8, 4}, 50);
    }
    BattleBuildingEntryData& AddEntry(const std::string& id, GridPosition cell, int32_t gold) {
        BattleBuildingEntryData& entry = Stored.Input.BattleBuildingEntries.emplace_back();
        entry.BuildingType = ParcelBuildingTypeEnum::Treasury;
        entry.Id = id;
        entry.GridPosition = cell;
        entry.LootableResourceReserve = Resource{ResourceItemTypeEnum::Gold, gold, 0};
        return entry;
    }
    template <class T> T& The() { return Services.Resolve<T>(); }
    void PassFrames(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            Pass(0.1f);
            Counter.Tick();
        }
    }
};

TEST_F(BattleScreensTest, HaveViews) {
    EXPECT_EQ(ViewFaults(The<BattleReplayViewModel>()), "");
    EXPECT_EQ(ViewFaults(The<BattleStarsViewModel>()), "");
    EXPECT_EQ(ViewFaults(The<VictoryViewModel>()), "");
    EXPECT_EQ(ViewFaults(The<BattleViewModel>()), "");
}

TEST_F(BattleScreensTest, ReadStoredBattles) {
    AddEntry("in ruins", {12, 4}, 0).CurrentHealth = 0;
    AddEntry("of an unknown kind", {16, 4}, 0).BuildingType = ParcelBuildingTypeEnum(999);
    Stored.Input.SpellsAddedDuringBattle = {
        {SpellTypeEnum::HealSpell}, {SpellTypeEnum::FreezeSpell}, {SpellTypeEnum::FreezeSpell}};
    Stored.Input.TimeToSurrender = 41.5f;

    auto& replays = The<IBattleReplayProvider>();
    ASSERT_TRUE(replays.Initialize("b1").IsResolved());
    EXPECT_EQ(Shown(replays.BaseFromReplay()), "full@4,4 half full@8,4 ");
    ASSERT_TRUE(replays.BattleInput());
    auto& hud = The<BattleReplayViewModel>();
    PassFrames(1);
    EXPECT_EQ(hud.GetDefenderResources()->GetGold()->GetQuantity(), 1250);
    const auto stores = [this] { return The<EnemyResources>().AvailableResources(); };
    ASSERT_EQ(stores().size(), 1u);
    EXPECT_EQ(stores()[0].ResourceValue, 1250);
    EXPECT_EQ(hud.GetAttackerResources()->GetGold()->GetQuantity(), 0);
    EXPECT_EQ(hud.GetAttackerResources()->GetUsername().toStdString(), "Ragna");
    EXPECT_EQ(hud.GetTotalBattleTime(), 41.5f);
    ASSERT_EQ(hud.Deploy().PreparedSpells().Count(), 2u);
    EXPECT_EQ(hud.Deploy().PreparedSpells()[0].GetSpellItemType(), int(SpellTypeEnum::FreezeSpell));
    EXPECT_EQ(hud.Deploy().PreparedSpells()[0].GetCount(), 2);

    hud.ShowLoot(ItemTypeEnum::Gold, 300);
    PassFrames(1);
    EXPECT_EQ(hud.GetDefenderResources()->GetGold()->GetQuantity(), 950);
    EXPECT_EQ(hud.GetAttackerResources()->GetGold()->GetQuantity(), 300);

    Name("next", false, EntryIntentEnum::VisitBase);
    EXPECT_TRUE(stores().empty());

    // An older engine fought it otherwise: there is a base, and no battle.
    --Stored.BattleEngineVersion.Major;
    ASSERT_TRUE(replays.Initialize("b1").IsResolved());
    EXPECT_TRUE(replays.BaseFromReplay());
    EXPECT_FALSE(replays.BattleInput());
}

TEST_F(BattleScreensTest, SetTheSpeedOfReplaysAndLeadBack) {
    auto& hud = The<BattleReplayViewModel>();
    hud.OnPauseButtonPressed();
    hud.OnSpeedButtonPressed();
    EXPECT_EQ(Handler.Scale, 0);
    hud.OnPauseButtonPressed();
    EXPECT_EQ(Handler.Scale, 2);
    hud.OnBackButtonPressed();
    EXPECT_EQ(Handler.Scale, 1);
    EXPECT_EQ(Handler.Asked, "end ");
    EXPECT_EQ(Modules, "MappingView ");

    // Each replay knows its own way back.
    States.clear();
    const auto home = std::make_shared<MapEntitySummary>();
    home->EntityId = "home";
    The<IPlayerBaseInfoProvider>().Setup(home);
    The<BattleReplayBackIntentSignal>().Fire(BattleReplayBackIntent::BaseInbox);
    Base(); // hears which base is next
    hud.OnBackButtonPressed();
    EXPECT_EQ(Base().LoadedBaseInfo()->BaseID, "home");
    EXPECT_EQ(Base().LoadedBaseInfo()->EntryIntent, EntryIntentEnum::Inbox);
    StrongholdWarEntryIntent war{};
    The<StrongholdWarEntryIntentSignal>().Subscribe(nullptr,
                                                    [&](StrongholdWarEntryIntent screen) { war = screen; });
    The<BattleReplayBackIntentSignal>().Fire(BattleReplayBackIntent::EmpireStrongholdWar);
    hud.OnBackButtonPressed();
    EXPECT_EQ(Modules, "MappingView BaseView EmpireCityView ");
    EXPECT_EQ(war, StrongholdWarEntryIntent::BattleReplays);
}

TEST_F(BattleScreensTest, ShowOneBannerAfterTheOther) {
    auto& stars = The<BattleStarsViewModel>();
    stars.AddStar(1);
    stars.AddStar(0);
    EXPECT_EQ(stars.GetStarBannerText().toStdString(), "Majority Cleared");
    stars.LightNextStar();
    stars.SetStarFinishedMoving();
    EXPECT_EQ(stars.GetStarBannerText().toStdString(), "Majority Cleared");
    stars.SetCanShowNextBanner();
    EXPECT_EQ(stars.GetStarBannerText().toStdString(), "Great Hall Destroyed");
    EXPECT_TRUE(stars.GetFirstStarIsLit());
    EXPECT_FALSE(stars.GetSecondStarIsLit());
    EXPECT_EQ(stars.StarsToFinishMoving(), 1);

    stars.ResetView(); // in the middle of a banner
    EXPECT_EQ(stars.StarsToFinishMoving(), 0);
    stars.AddStar(2);
    EXPECT_EQ(stars.GetStarBannerText().toStdString(), "Total Victory");
}

TEST_F(BattleScreensTest, TellAnAttackerWhatIsLeft) {
    auto& hud = The<BattleViewModel>();
    hud.GetEnemyResources()->Initialize("Mossgate", {{ResourceItemTypeEnum::Wood, 1000, 4000}});
    hud.GetPlayerResources()->Initialize("Hollow Hill", {{ResourceItemTypeEnum::Wood, 1900, 2000}});
    hud.SetTotalBuildings(12);
    hud.SetCurrentBuildings(6);
    hud.ShowTime(0.8f, 120);
    hud.ShowLoot(ItemTypeEnum::Wood, 250);
    hud.ShowLoot(ItemTypeEnum::Food, 250);
    PassFrames(1.2f);
    EXPECT_EQ(hud.GetTimeleft(), 120);
    EXPECT_EQ(hud.GetDestructionPercentageString().toStdString(), "50% Destroyed");
    EXPECT_EQ(hud.GetEnemyResources()->GetCells()->GetWood()->GetQuantity(), 750);
    const GainedResourceBarViewModel& wood = *hud.GetPlayerResources()->GetPlayerWood();
    EXPECT_EQ(wood.GetGainedQuantity(), 250);
    EXPECT_EQ(wood.GetQuantityShown(), 2000); // the rest does not fit in
    EXPECT_EQ(wood.GetPercentFull(), 1);

    ItemTypeEnum selected{};
    The<OnBattleItemTypeSelectedSignal>().Subscribe(nullptr, [&](ItemTypeEnum type) { selected = type; });
    hud.Deploy().Set({{TroopTypeEnum::Archer, 1}}, {});
    PreparedTroopViewModel& archers = hud.Deploy().PreparedTroops()[0];
    archers.SelectTroopType();
    EXPECT_EQ(selected, ItemTypeEnum::Archer);
    hud.Deploy().Use(TroopTypeEnum::Archer);
    EXPECT_FALSE(archers.GetIsActive());
    archers.SetCount(2);
    EXPECT_FALSE(archers.GetIsActive());
}

TEST_F(BattleScreensTest, TellHowItEnded) {
    auto& victory = The<VictoryViewModel>();
    BattleResult result;
    result.Outcome = result.Status = BattleOutcome::TwoStarVictory;
    result.ResourcesGained = {{ItemTypeEnum::Gold, 300}};
    result.TroopsLost = {{TroopTypeEnum::Archer, 3}};
    victory.Show(result);
    EXPECT_TRUE(victory.GetIsVictory());
    EXPECT_EQ(victory.GetGoldRewards(), 300);
    EXPECT_EQ(victory.LostTroops()[0].GetCount(), 3);
    victory.PlayStarSound(1);
    victory.PlayStarSound(2);
    EXPECT_THAT(SoundService.Played, testing::Contains("VictoryScreenTwoStar"));

    result.Status = BattleOutcome::Defeat; // the same, seen from the other side
    result.IsReplay = true;
    victory.Show(result);
    EXPECT_FALSE(victory.GetIsVictory() || victory.GetFirstStarIsLit());
    victory.OnReplayButtonPressed();
    EXPECT_EQ(States, "Init ");
}

} // namespace
} // namespace Palvo
