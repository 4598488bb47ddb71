#include "api/records/Records.h"
#include "core/tests/FakeTime.h"
#include "foundation/PalvoTime.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

// The clock of the game stands still, so that a record can be due exactly now.
class Records : public testing::Test {
protected:
    FakeTime _time;
    PalvoTime _clock{_time};
    const DateTime _now = _time.Utc;
    const TimeSpan _tick{1};
};

TEST_F(Records, DeadlinesAreReachedOrPassedAtTheTickThatIsSaid) {
    Achievement achievement;
    EXPECT_FALSE(achievement.CanCollect());
    achievement.CanCollectAt = _now;
    EXPECT_TRUE(achievement.CanCollect());

    BarrackUnit unit{.AvailableAfter = _now};
    EXPECT_TRUE(unit.IsFinished());
    unit.AvailableAfter += _tick;
    EXPECT_FALSE(unit.IsFinished());

    ParcelBuilding building{.BuildingLevel = 1, .BuildingAvailableAt = _now + _tick};
    EXPECT_TRUE(building.IsConstructingFirstLevel());
    EXPECT_FALSE(building.IsUpgrading());
    building.BuildingLevel = 2;
    EXPECT_TRUE(building.IsUpgrading());
    building.BuildingAvailableAt = _now;
    EXPECT_TRUE(building.IsDoneBuilding());

    ResourceBoostItem boost{
        .BoostEndAt = _now + _tick, .BoostValue = 1.5, .BoostOperator = BuffOperatorEnum::Multiplier};
    EXPECT_EQ(boost.ApplyBoostToValue(10), 15);
    boost.BoostOperator = BuffOperatorEnum::Addition;
    EXPECT_EQ(boost.ApplyBoostToValue(10), 11.5);
    boost.BoostOperator = {};
    EXPECT_EQ(boost.ApplyBoostToValue(10), 10);
    boost = {.BoostEndAt = _now, .BoostValue = 1.5, .BoostOperator = BuffOperatorEnum::Multiplier};
    EXPECT_EQ(boost.ApplyBoostToValue(10), 10);
}

TEST_F(Records, AnAlertShowsByCountOrByTime) {
    AlertIcon icon(AlertTypeEnum::NewFriends, 3);
    EXPECT_TRUE(icon.IsActive());
    icon.SetActiveAt({_now + _tick, _now + _tick + _tick});
    EXPECT_EQ(icon.AlertCount(), 0u);
    EXPECT_FALSE(icon.IsActive());
    icon.SetActiveAt({_now + _tick, _now});
    EXPECT_TRUE(icon.IsActive());
    icon.SetAlertCount(2);
    EXPECT_TRUE(icon.ActiveAt().empty());
    icon.SetAlertCount(0);
    EXPECT_FALSE(icon.IsActive());
}

TEST_F(Records, AnEventHasATimeOfItsOwn) {
    EventItem event{.StartAt = _now};
    EXPECT_TRUE(event.IsHappeningNow());
    EXPECT_TRUE(event.IsAvailable());
    EXPECT_FALSE(event.IsEventOver());
    event.EndAt = _now;
    EXPECT_TRUE(event.IsEventOver());
    EXPECT_FALSE(event.IsHappeningNow());
    event.StartAt = _now + _tick;
    EXPECT_TRUE(event.IsUpcoming());

    event.ActivatedAt = event.ActivationExpiresAt = _now;
    EXPECT_FALSE(event.IsActivated() || event.IsClaimable());
    event.ActivatedAt = _now - _tick;
    event.ActivationExpiresAt = _now + _tick;
    EXPECT_TRUE(event.IsActivated() && event.IsClaimable());

    // The device's clock decides whether it can be had, whatever the game's says.
    event.EndAt = DateTime::SystemUtcNow() - TimeSpan::FromDays(1);
    _time.Utc = DateTime::MinValue();
    EXPECT_FALSE(event.IsAvailable());
}

TEST_F(Records, AnEventPaysByTiers) {
    EventItem event;
    EXPECT_EQ(event.EventPrizeTier(), -1);
    event.DonationChestTiers = {{3, 500}, {1, 100}, {2, 250}};
    for (const auto& [contribution, tier] :
         {std::pair(99, -1), {100, 1}, {249, 1}, {300, 2}, {500, 3}, {5000, 3}}) {
        event.PlayerContributionAmount = contribution;
        EXPECT_EQ(event.EventPrizeTier(), tier) << contribution;
        EXPECT_EQ(event.IsPrizeClaimable(), tier >= 0) << contribution;
    }
}

TEST_F(Records, AnEmpireClimbsTheTiersOfItsDonationsInTheOrderOfTheirArrival) {
    EventDetails event;
    EXPECT_EQ(event.MaxDonationAmount(), 0u);
    event.DonationChestTiers = {{1, 100}, {2, 300}, {3, 600}};
    for (const auto& [total, tier] : {std::pair(-5, 0), {0, 0}, {100, 1}, {599, 2}, {10'000, 3}}) {
        event.TotalDonationAmount = total;
        EXPECT_EQ(event.GetTier(), tier) << total;
    }
    EXPECT_EQ(event.MaxDonationAmount(), 600u);
    event.DonationChestTiers = {{3, 600}, {1, 100}};
    event.TotalDonationAmount = 200;
    EXPECT_EQ(event.GetTier(), 0);

    event.EndAt = _now + _tick;
    event.Participants = {{.TotalDonationAmount = 7}, {.TotalDonationAmount = 5, .IsPlayer = true}};
    EXPECT_EQ(event.TotalAmountDonatedByPlayer(), 5u);
    EXPECT_FALSE(event.HasNonzeroTotalDonationAmount());
    event.EndAt = _now;
    EXPECT_TRUE(event.HasNonzeroTotalDonationAmount());
}

TEST_F(Records, AWarGoesOnAtTheLowestTierThatStands) {
    const auto tierOf = [](std::initializer_list<std::pair<uint32_t, float>> destruction) {
        OrderedMap<uint32_t, EmpireEventBaseStats> progress;
        for (const auto& [tier, share] : destruction)
            progress.Add(tier, {.TotalDestructionPercentage = share});
        return EventDetails::GetStrongholdWarTier(progress);
    };
    EXPECT_EQ(tierOf({}), 1u);
    EXPECT_EQ(tierOf({{1, 1}, {2, 0.4f}, {3, 0}}), 2u);
    EXPECT_EQ(tierOf({{2, 0.5f}, {1, 1}}), 2u);
    EXPECT_EQ(tierOf({{1, 1}, {2, 1}, {3, 1}}), 3u);

    EventDetails war{.EmpireId = "ours", .EventPrizes = {{1, {{7, {}}}}}, .OpponentEmpireId = "theirs"};
    EXPECT_FALSE(war.IsStrongholdWarWinner() || war.IsOpponentStrongholdWarWinner());
    war.LeadingEmpireId = "ours";
    EXPECT_EQ(war.StrongholdWarPlayerTierReached(), 1u);
    EXPECT_EQ(war.StrongholdWarOpponentTierReached(), 0u);
    EXPECT_FALSE(war.StrongholdWarPrizesObtained());
    war.IsPrizeClaimable = true;
    ASSERT_TRUE(war.StrongholdWarPrizesObtained());
    EXPECT_TRUE(war.StrongholdWarPrizesObtained()->Contains(7));
    war.LeadingEmpireId = "theirs"; // whose prize is not on the list
    EXPECT_FALSE(war.StrongholdWarPrizesObtained());
}

TEST_F(Records, ABuildingKnowsItsCellAndItsHighestLevel) {
    ParcelBuilding building{.LotId = 70};
    EXPECT_EQ(building.GridPos(), (Vector2{2, 6}));
    building.SetGridPos({1, 40}); // beyond the edge lies the next column
    EXPECT_EQ(building.LotId, 72u);

    for (uint32_t level = 1; level <= 10; ++level) building.BuildingHp.Add(level, 100 * level);
    building.BuildingLevel = 9;
    EXPECT_FALSE(building.IsMaxLevel());
    building.BuildingLevel = 10;
    EXPECT_TRUE(building.IsMaxLevel());
    building.BuildingHp.Add(11, 1100);
    EXPECT_TRUE(building.IsMaxLevel()); // until the level is written
    building.BuildingLevel = 10;
    EXPECT_FALSE(building.IsMaxLevel());

    EXPECT_NE(ParcelBuilding().BaseBuildingId, ParcelBuilding().BaseBuildingId);
    building.ParcelBuildingType = ParcelBuildingTypeEnum::LumberMill;
    EXPECT_EQ(building.GetProductionResourceItemType(), ResourceItemTypeEnum::Wood);
    EXPECT_EQ(building.GetProductionResourceAdBoostType(), AdTypeEnum::BoostWoodProduction);
    EXPECT_EQ(ParcelBuilding::GetProductionResourceItemType(ParcelBuildingTypeEnum::Wall),
              ResourceItemTypeEnum::None);
}

} // namespace

class BuildingModel {
public:
    int Row;
    BuildingSkinEnum Skin;
};

namespace {

TEST_F(Records, ABuildingShowsTheNearestModel) {
    ParcelBuildingTypeEntry entry;
    EXPECT_FALSE(entry.RetrieveBuildingModel(1, BuildingSkinEnum::Default));
    for (int row = 0; row < 10; ++row)
        for (const BuildingSkinEnum skin : {BuildingSkinEnum::Default, BuildingSkinEnum::Alpha})
            if (skin == BuildingSkinEnum::Default || row < 5)
                entry.BuildingModelsByLevel[row].Add(
                    skin, std::make_shared<BuildingModel>(BuildingModel{row, skin}));
    for (const auto& [level, row] : {std::pair(0, 0), {1, 0}, {5, 4}, {10, 9}, {15, 9}}) {
        const auto model = entry.RetrieveBuildingModel(level, BuildingSkinEnum::Alpha);
        ASSERT_TRUE(model);
        EXPECT_EQ(model->Row, row) << level;
        EXPECT_EQ(model->Skin, row < 5 ? BuildingSkinEnum::Alpha : BuildingSkinEnum::Default) << level;
    }
}

TEST_F(Records, MoreBarracksTrainFaster) {
    TroopUnit troop;
    EXPECT_EQ(troop.GetBarracksWaitTime(1), TimeSpan::Zero());
    troop.BarracksWaitTime = {
        {1, TimeSpan::FromMinutes(10)}, {2, TimeSpan::FromMinutes(8)}, {4, TimeSpan::FromMinutes(5)}};
    for (const auto& [barracks, minutes] : {std::pair(0, 10), {1, 10}, {2, 8}, {3, 10}, {4, 5}, {9, 5}})
        EXPECT_EQ(troop.GetBarracksWaitTime(uint32_t(barracks)), TimeSpan::FromMinutes(minutes)) << barracks;
}

TEST_F(Records, TheFirstRewardStandsForAll) {
    QuestItem quest;
    EXPECT_EQ(quest.PrizeType(), ItemTypeEnum::None);
    quest.ItemRewards = {{.ItemType = InventoryItemTypeEnum::Axeman, .Count = 3}};
    EXPECT_EQ(quest.PrizeCount(), 3);
    EXPECT_EQ(quest.PrizeType(), ItemTypeEnum::Axeman);
    quest.ResourceRewards = {{.ResourceType = ResourceItemTypeEnum::Gold, .ResourceValue = 500}};
    EXPECT_EQ(quest.PrizeCount(), 500);
    EXPECT_EQ(quest.PrizeType(), ItemTypeEnum::Gold);
    quest.ResourceRewards[0].ResourceValue = 0;
    EXPECT_EQ(quest.PrizeType(), ItemTypeEnum::None);

    MapEntity village;
    EXPECT_EQ(village.VillageCaptureSingleItemCost(), 0u);
    village.VillageCaptureCosts = {{}, {.ItemCost = {{.Count = 9}}}};
    EXPECT_EQ(village.VillageCaptureSingleItemCost(), 0u);
    village.VillageCaptureCosts[0].ResourceCost = {{.ResourceValue = 500}};
    EXPECT_EQ(village.VillageCaptureSingleItemCost(), 500u);
    village.VillageCaptureCosts[0].ItemCost = {{.Count = 2}};
    EXPECT_EQ(village.VillageCaptureSingleItemCost(), 2u);
}

TEST_F(Records, AnAchievementEndsAtItsHighestTier) {
    Achievement achievement{.CurrentTier = 2};
    EXPECT_TRUE(achievement.IsMaxTier());
    achievement.TieredTasks = {{1, 5}, {3, 50}, {2, 10}};
    EXPECT_FALSE(achievement.IsMaxTier());
    achievement.CurrentTier = 3;
    EXPECT_TRUE(achievement.IsMaxTier());
}

TEST_F(Records, TheManifestGivesAbsoluteAddressesAlone) {
    const ApiRoute manifest{.UniverseRoute = "https://universe.example/", .LeaderboardRoute = "boards/"};
    EXPECT_EQ(manifest.GetRoute(BaseUrl::Universe), "https://universe.example/");
    EXPECT_EQ(manifest.GetRoute(BaseUrl::Leaderboard), "");
    EXPECT_EQ(manifest.GetRoute(BaseUrl::Auth), "");
    EXPECT_EQ(manifest.GetRoute(BaseUrl(7)), "");
}

TEST_F(Records, AClonedBaseHasItsOwnCollectionsOfTheSameBuildings) {
    ParcelBase base;
    EXPECT_FALSE(base.DeepClone()->ScoutRetrieve);
    const auto building = std::make_shared<ParcelBuilding>();
    base.ParcelBuildings = {{{0, 0}, building}};
    base.ScoutRetrieve = std::make_shared<ScoutRetrieve>(ScoutRetrieve{.DefendersNickName = "  "});

    const Ref<ParcelBase> clone = base.DeepClone();
    EXPECT_EQ(clone->ParcelBuildings.At({0, 0}), building);
    clone->ParcelBuildings.Clear();
    EXPECT_EQ(base.ParcelBuildings.Count(), 1u);
    EXPECT_EQ(clone->ScoutRetrieve->DefendersNickName, "Anonymous");
    EXPECT_EQ(base.ScoutRetrieve->DefendersNickName, "  ");
}

} // namespace
} // namespace Palvo
