/*
 * Checks the stores for achievements and for daily rewards as time passes. Setup hands a store a
 * record such as the server sends; the store then follows the dates in it while Pass moves the
 * clock, and goes to Api.Rewards when it needs the server. In the achievement tests Record plays
 * the server's side, so a change to it reaches the store with the next Use or request. Requests
 * and Heard count the fetches and note the events, which also shows when the store stays silent.
 */
#include "stores/events/AchievementsProviderBridge.h"
#include "stores/events/DailyRewardProviderBridge.h"

#include "api/records/events/Achievements.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inventory/LootCrates.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

// Heard names a record by its number, so 500=3 says that Battles now stands at 3.
constexpr auto Battles = AchievementTypeEnum(500);
constexpr auto Walls = AchievementTypeEnum(501);

struct AchievementsTest : StoreFixture {
    struct : FakePlayerInventory {
        Resource Points;
        Promise<Resource> GetResourceItem(ResourceItemTypeEnum) override {
            return Promise<Resource>::Resolved(Points);
        }
        Promise<std::vector<Resource>> GetResourceItems() override {
            return Promise<std::vector<Resource>>::Resolved(
                std::vector<Resource>{Points, {ResourceItemTypeEnum::Rune, Runes}});
        }
        Promise<std::vector<InventoryItem>> GetInventoryItems() override {
            return Promise<std::vector<InventoryItem>>::Resolved(std::vector<InventoryItem>());
        }
        // Overriding one Setup hides the other overload; the using declaration brings it back.
        Promise<> Setup() override { return Promise<>::Resolved(); }
        using FakePlayerInventory::Setup;
        // Differs before and after a collection whose answer is lost, which tells what was paid.
        int32_t Runes = 10;
        Promise<> SetResourceItem(const Resource& resource) override {
            Points = resource;
            return Promise<>::Resolved();
        }
    } Inventory;
    AchievementsProviderBridge Achievements{Api, Inventory, Timers, Logout};
    PlayerAchievements Record;
    int Requests = 0;
    std::string Heard;

    AchievementsTest() {
        Api.Rewards.Get = [this] { return ++Requests, Answered(Record); };
        Achievements.OnAchievementUpdated.Subscribe(
            nullptr, [this](AchievementTypeEnum type, const auto& record) {
                Heard += std::to_string(int32_t(type)) + "=" + std::to_string(record->TierValue) + " ";
            });
        Achievements.OnAchievementsReset.Subscribe(nullptr, [this] { Heard += "reset "; });
    }
    // Adds a record with one tier, which needs 10 by default and pays 20 points. Record shares the
    // object, so the returned reference stays valid and the test can set dates on it before Use.
    Achievement& Add(AchievementTypeEnum type, uint32_t required = 10) {
        const auto added = std::make_shared<Achievement>();
        added->CurrentTier = 1;
        added->TieredTasks = {{1, required}};
        added->TieredRewards = {{1, {{ResourceItemTypeEnum::ObjectivePoint, 20}}}};
        Record.CurrentAchievements.Set(type, added);
        return *added;
    }
    void Use() { Achievements.Setup(std::make_shared<PlayerAchievements>(Record)); }
    Achievement Now(AchievementTypeEnum type) { return *Achievements.GetAchievement(type).Value(); }
};

TEST_F(AchievementsTest, GrowsRecordsAtTheirTimesTheEarliestFirst) {
    Achievement& grows = Add(Battles);
    grows.UpdateValueAt = In(60);
    // The sign is dropped: the record grows from 0 to 3.
    grows.ValueToAdd = -3;
    Achievement& both = Add(Walls);
    both.UpdateValueAt = In(3600);
    // The earlier date decides. Walls grows after 30 seconds, not 3600, and is collectable from
    // then on.
    both.CanCollectAt = In(30);
    both.ValueToAdd = 2;
    // Collectable already: its growth still waits for its time.
    Achievement& collectable = Add(AchievementTypeEnum(502));
    collectable.CanCollectAt = In(-5);
    collectable.UpdateValueAt = In(90);
    collectable.ValueToAdd = 1;
    Use();
    Pass(29);
    EXPECT_EQ(Heard, "");
    Pass(1);
    EXPECT_EQ(Heard, "501=2 ");
    EXPECT_TRUE(Now(Walls).CanCollect());
    Pass(30);
    Pass(30);
    EXPECT_EQ(Heard, "501=2 500=3 502=1 ");
    Pass(7200);
    EXPECT_EQ(Heard, "501=2 500=3 502=1 ");
}

TEST_F(AchievementsTest, CountsPointsItselfOrAsksTheServer) {
    Add(Battles);
    Add(Walls);
    Record.ObjectivePointsRequired = 100;
    Use();
    Achievement won = *Record.CurrentAchievements.At(Battles);
    won.TierValue = 10;
    EXPECT_EQ(
        Complaint(Achievements.UpdateAchievement(AchievementTypeEnum(7), std::make_shared<Achievement>(won))),
        "No achievement to update!");
    Achievements.UpdateAchievement(Battles, std::make_shared<Achievement>(won));
    EXPECT_EQ(Inventory.Points, (Resource{ResourceItemTypeEnum::ObjectivePoint, 20, 100}));
    EXPECT_EQ(Requests, 0);

    // Objectives that end together take one request.
    Record.ObjectivesResetAt = In(3600);
    Record.TotalObjectivePoints = 60;
    Use();
    Achievements.UpdateAchievement(Battles, std::make_shared<Achievement>(won));
    // Handed in before the clock moves, so one request serves both. The 60 checked below is
    // Record's total, not a sum of the two rewards of 20.
    Achievements.UpdateAchievement(Walls, std::make_shared<Achievement>(won));
    Pass(0.1f);
    EXPECT_EQ(Requests, 1);
    EXPECT_EQ(Inventory.Points.ResourceValue, 60);
}

TEST_F(AchievementsTest, ResetsObjectivesByThemselvesWithoutAStormOfRequests) {
    Add(Battles);
    Record.ObjectivesResetAt = In(10);
    Record.ObjectivesChecked = {Battles};
    Use();
    EXPECT_TRUE(Achievements.HasCheckedAchievement(Battles).Value());
    // The server goes on naming dates of the past.
    Record.ObjectivesChecked.clear();
    Api.Rewards.Get = [this] {
        // Replaces the counting handler, so it counts for itself. The first answer is dated 6
        // seconds back and the second 7, so the objectives seem to have ended already.
        Record.ObjectivesResetAt = In(-5 - ++Requests);
        return Answered(Record);
    };
    Pass(11);
    EXPECT_EQ(Heard, "reset ");
    EXPECT_FALSE(Achievements.HasCheckedAchievement(Battles).Value());
    // Passing single seconds gives the store 30 chances to ask again, and it takes none; a further
    // minute brings the second request.
    for (int i = 0; i < 30; ++i) Pass(1);
    EXPECT_EQ(Requests, 1);
    Pass(60);
    EXPECT_EQ(Requests, 2);
}

TEST_F(AchievementsTest, AsksForNewObjectivesUntilTheServersDayHasBegun) {
    Add(Battles);
    Record.ObjectivesResetAt = In(10);
    Use();
    // The device's clock is fast: by a second, or by more.
    for (const auto& [seconds, requests] : {std::pair(9.f, 0), {2.f, 1}, {5.f, 2}, {59.f, 2}, {2.f, 3}}) {
        // The objectives end at 10 seconds, and Record keeps naming that date. The store has asked
        // once by 11 seconds and again by 16, then holds back for about a minute: still 2 requests
        // at 75, 3 at 77.
        Pass(seconds);
        EXPECT_EQ(Requests, requests);
    }
}

TEST_F(AchievementsTest, CollectsTheRewardOfTheObjectives) {
    Add(Battles);
    Use();
    Api.Rewards.Put = [](RewardTypeEnum, RewardSourceTypeEnum) {
        return Promise<Ref<CollectedReward>>::Rejected(Error("offline"));
    };
    // An ordinary failure is passed on, and the objectives stay to be collected later.
    EXPECT_EQ(Complaint(Achievements.CollectReward()), "offline");
    EXPECT_EQ(Achievements.GetAllAchievments().Value().Count(), 1u);

    CollectedReward reward;
    reward.ObjectivesResetAt = In(600);
    reward.ObjectivePointsRequired = 150;
    reward.GeneratedLootCrateItem = std::make_shared<GeneratedLootCrateItem>();
    reward.GeneratedLootCrateItem->Resources = {{ResourceItemTypeEnum::Rune, 5, 0}};
    // On success the old objectives go, and the reset date and the required points come from the
    // reward.
    Api.Rewards.Put = [&](RewardTypeEnum, RewardSourceTypeEnum) { return Answered(reward); };
    EXPECT_TRUE(Achievements.CollectReward().IsResolved());
    EXPECT_TRUE(Achievements.GetAllAchievments().Value().IsEmpty());
    EXPECT_EQ(Achievements.GetResetAt().Value(), In(600));
    EXPECT_EQ(Inventory.Points.ResourceMaxCapacity, 150);

    // The server pays, and its answer gets lost.
    Record.ObjectivesActiveAt = In(600);
    Use();
    Api.Rewards.Put = [&](RewardTypeEnum, RewardSourceTypeEnum) {
        // Paid although no answer arrives: 10 Runes become 35, and the difference of 25 is the
        // prize the store reports.
        Inventory.Runes += 25;
        Record.ObjectivesActiveAt = In(700);
        return Promise<Ref<CollectedReward>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    const auto prize = Achievements.CollectReward().Value()->GeneratedLootCrateItem;
    ASSERT_EQ(prize->Resources.size(), 1u);
    EXPECT_EQ(prize->Resources[0].ResourceValue, 25);
    EXPECT_EQ(Achievements.GetActiveAt().Value(), In(700));
}

TEST_F(AchievementsTest, ForgetsThePlayerWhoSignsOut) {
    Add(Battles);
    Record.ObjectivesResetAt = In(10);
    Use();
    // Signing out drops the record and its timer, so the end at 10 seconds passes without a
    // request and the getter waits for the next player.
    Logout.Fire();
    Pass(11);
    EXPECT_EQ(Requests, 0);
    EXPECT_TRUE(Achievements.GetAllAchievments().IsPending());
    Use(); // the next player's objectives end at the same time
    Pass(5);
    EXPECT_EQ(Requests, 1);
}

struct DailyRewardsTest : StoreFixture {
    DailyRewardProviderBridge Rewards{Api, Timers, Logout};

    // The date is counted in seconds from now: 0 is due at once, 86400 a day ahead.
    Ref<DailyRewardData> Reward(double collectableIn) const {
        const auto reward = std::make_shared<DailyRewardData>();
        reward->RewardType = RewardTypeEnum::BuilderPass;
        reward->CanCollectAt = In(collectableIn);
        return reward;
    }
};

TEST_F(DailyRewardsTest, CollectsWhatIsDue) {
    int requests = 0;
    Api.Rewards.Put = [&](RewardTypeEnum, RewardSourceTypeEnum source) {
        EXPECT_EQ(source, RewardSourceTypeEnum::Subscription);
        ++requests;
        Rewards.UpdateDailyRewards({Reward(86400)}); // as the answer does
        return Answered(CollectedReward());
    };
    // Comes before Setup, whose record has no reward for the pass; the record wins, so the
    // question asked early is answered with false.
    Rewards.UpdateDailyRewards({Reward(0)});
    const auto early = Rewards.HasDailyReward(RewardTypeEnum::BuilderPass);
    PlayerAchievements record;
    record.Rewards.Set(RewardTypeEnum::BuilderPass, nullptr);
    Rewards.Setup(std::make_shared<PlayerAchievements>(record));
    EXPECT_FALSE(early.Value());
    EXPECT_EQ(Complaint(Rewards.CollectDailyReward(RewardTypeEnum::BuilderPass)),
              "No daily reward data of type BuilderPass");

    Rewards.UpdateDailyRewards({Reward(1)});
    EXPECT_EQ(Complaint(Rewards.CollectDailyReward(RewardTypeEnum::BuilderPass)),
              "BuilderPass not yet collectable");
    EXPECT_EQ(requests, 0);
    // Now exactly due, which is enough to collect. The date returned, a day ahead, is the one the
    // handler set while answering.
    Pass(1);
    EXPECT_EQ(Rewards.CollectDailyReward(RewardTypeEnum::BuilderPass).Value()->CanCollectAt, In(86400));

    // The first answer was lost.
    Rewards.UpdateDailyRewards({Reward(0)});
    // When the server refuses, the store looks at the record: with a reward still due the refusal
    // stands, but a date 5 seconds ahead shows that the collection went through.
    Api.Rewards.Put = [](RewardTypeEnum, RewardSourceTypeEnum) {
        return Promise<Ref<CollectedReward>>::Rejected(
            ApiResponseException(ErrorTypeEnum::InvalidRequestException));
    };
    record.Rewards.Set(RewardTypeEnum::BuilderPass, Reward(0));
    Api.Rewards.Get = [&] { return Answered(record); };
    EXPECT_TRUE(Rewards.CollectDailyReward(RewardTypeEnum::BuilderPass).IsRejected());
    record.Rewards.Set(RewardTypeEnum::BuilderPass, Reward(5));
    EXPECT_EQ(Rewards.CollectDailyReward(RewardTypeEnum::BuilderPass).Value()->CanCollectAt, In(5));
    EXPECT_EQ(requests, 1);
}

} // namespace
} // namespace Palvo
