/*
 * Tests the objectives screen with its button, rows, chest, quests and guides against fake
 * services. The fixture wires real view models and the real achievements provider to a fake
 * server, inventory, dialogs and map. A test fills Day, hands it to Achievements.Setup and opens
 * the screen, then changes the inventory or the server's answers and lets time run with Pass. What
 * the player would see is read from the screen, the button, the last dialog and the current screen
 * of the map.
 */
#include "screens/events/ObjectivesViewModel.h"

#include "api/records/events/Achievements.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inventory/LootCrates.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/ITextAssetBundleUpdateService.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/events/ObjectiveGuideService.h"
#include "screens/events/QuestListEntryViewModel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/events/AchievementsProviderBridge.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/shop/LootCrateItemProvider.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

using enum AchievementTypeEnum;

// Starts with nothing in it and answers at once, so a test decides by SetResourceItem how many
// points the player has.
struct PointsInventory : FakePlayerInventory {
    Promise<std::vector<Resource>> GetResourceItems() override {
        return Promise<std::vector<Resource>>::Resolved(std::vector<Resource>());
    }
    Promise<std::vector<InventoryItem>> GetInventoryItems() override {
        return Promise<std::vector<InventoryItem>>::Resolved(std::vector<InventoryItem>());
    }
    Promise<> SetResourceItem(const Resource& resource) override {
        // Stored before the event is raised, so a listener that reads the inventory finds the new
        // amount.
        Resources[resource.ResourceType] = resource;
        OnResourceItemsChanged.Raise({resource});
        return Promise<>::Resolved();
    }
};

struct NewerTexts : ITextAssetBundleUpdateService {
    std::function<void()> Arrive = [] {};
    // Arrive runs before the promise is returned, so texts that it adds are there for the second
    // lookup of a row.
    Promise<> TryUpdate() override { return Arrive(), Promise<>::Resolved(); }
};

// The members are built in the order of declaration and take references to earlier ones: Screen
// needs Button and Rows, and Rows needs Guides and Notices. Moving one above what it refers to
// would hand out an object that does not exist yet.
struct ObjectivesTest : StoreFixture {
    PointsInventory Inventory;
    AchievementsProviderBridge Achievements{Api, Inventory, Timers, Logout};
    LootCrateItemProvider Crates{Timers};
    FakeTextProvider Texts;
    NewerTexts TextUpdates;
    FakeDialogService Dialogs;
    FakeAlertIcons Alerts;
    FakeScreenHost Map;
    Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> Icons{
        [this](std::vector<AlertTypeEnum> types) { return MakeOwned<AlertIconViewModel>(types, Alerts); }};
    Owned<ObjectiveButtonViewModel> Button =
        MakeOwned<ObjectiveButtonViewModel>(Inventory, Texts, Map.Navigator, Icons);
    FakeTutorial Tutorial;
    ErrorNotices Notices{Texts, Dialogs};
    ObjectiveGuideService Guides{Tutorial, Notices, {}};
    TaskListEntryViewModel::Needs Rows{Achievements, Texts, TextUpdates, Notices, Guides};
    Owned<ObjectivesViewModel> Screen = MakeOwned<ObjectivesViewModel>(ObjectivesViewModel::Needs{
        Achievements, Inventory, Crates, Notices, Alerts, *Button, Map.Navigator, Rows});
    // Shared with the provider after Setup, so a test that needs a different later answer makes a
    // copy.
    std::shared_ptr<PlayerAchievements> Day = std::make_shared<PlayerAchievements>();

    ObjectivesTest() {
        Day->ObjectivesResetAt = In(600);
        Day->ObjectivePointsRequired = 60;
        // By default the server accepts the report that finished objectives have been seen.
        Api.Objectives.Checked.Put = [](const std::vector<AchievementTypeEnum>&) {
            return Promise<>::Resolved();
        };
    }
    // Puts the objective on tier 1, the single one it has, so the name lookup finds the goal
    // there. A value equal to the goal, such as 3 of 3, makes it a finished one.
    void Have(AchievementTypeEnum type, uint32_t value, uint32_t goal, uint32_t priority) {
        Achievement one;
        one.CurrentTier = 1;
        one.TierValue = value;
        one.Priority = priority;
        one.TieredTasks = {{1, goal}};
        one.TieredRewards = {{1, {{ResourceItemTypeEnum::ObjectivePoint, 20}}}};
        Day->CurrentAchievements.Set(type, std::make_shared<Achievement>(one));
    }
    // Keeps the order of the rows, so comparing the result checks the sorting as well.
    std::vector<std::string> Listed() {
        std::vector<std::string> names;
        for (const auto& row : Screen->TaskList()) names.push_back(row->GetTaskName().toStdString());
        return names;
    }
};

// Gold Coffers is finished but not yet seen, so it stays, while Quarter Master is finished and
// listed as checked, so it is left out. The rest come by falling priority: 9, 7, 1.
TEST_F(ObjectivesTest, ListWhatIsOpenAndWhatThePlayerHasNotSeenFinished) {
    Have(HumbleAbode, 1, 4, 1);
    Have(GoldCoffers, 3, 3, 9);
    Have(QuarterMaster, 5, 5, 5);
    Have(FirstResident, 0, 2, 7);
    Day->ObjectivesChecked = {QuarterMaster};
    Day->TotalObjectivePoints = 40;
    Achievements.Setup(Day);
    Screen->OnOpened();
    EXPECT_EQ(Listed(), (std::vector<std::string>{"Gold Coffers", "First Resident", "Humble Abode"}));
    EXPECT_EQ(Screen->GetObjectivesText(), "40/60");
    EXPECT_EQ(Button->GetObjectivesText(), "40/60");
    EXPECT_NEAR(Screen->GetSecondsLeft(), 600, 1);
    EXPECT_EQ(ViewFaults(*Screen), "");

    // The row announces that it has been seen, and the screen drops it. Setting up again must not
    // bring it back, although the record still holds it as finished.
    Screen->TaskList()[0].OnObjectiveCardCompleted();
    EXPECT_EQ(Listed(), (std::vector<std::string>{"First Resident", "Humble Abode"}));
    Screen->Setup();
    EXPECT_EQ(Listed().size(), 2); // it is seen once

    // The day turns while the screen is open.
    const auto next = std::make_shared<PlayerAchievements>(*Day);
    // The same record under another type: the name must follow the type, since the row builds its
    // text key from that.
    next->CurrentAchievements = {{HammerTime, Day->CurrentAchievements.At(HumbleAbode)}};
    next->ObjectivesResetAt = In(90'000);
    next->TotalObjectivePoints = 0;
    Api.Rewards.Get = [&] { return Promise<Ref<PlayerAchievements>>::Resolved(next); };
    // The reset was 600 seconds ahead, so 700 seconds cross it and the screen has to fetch the
    // next day by itself.
    Pass(700);
    Pass(1);
    EXPECT_EQ(Listed(), std::vector<std::string>{"Hammer Time"});
    EXPECT_EQ(Screen->GetObjectivesText(), "0/60");
}

TEST_F(ObjectivesTest, TheFirstOnesComeAfterTheTutorial) {
    // Copied before the reset time is cleared below, so this answer from the server still has its
    // 600 seconds while the day that the player starts with has none.
    const auto first = std::make_shared<PlayerAchievements>(*Day);
    Day->ObjectivesResetAt.reset();
    Achievements.Setup(Day);
    Have(HumbleAbode, 0, 1, 1);
    first->CurrentAchievements = Day->CurrentAchievements;
    Api.Rewards.Get = [&] { return Promise<Ref<PlayerAchievements>>::Resolved(first); };
    Screen->OnOpened();
    Pass(1);
    EXPECT_EQ(Listed(), std::vector<std::string>{"Humble Abode"});
    // The tolerance is 2 because a second has passed since the reset time was set.
    EXPECT_NEAR(Screen->GetSecondsLeft(), 600, 2);
}

// Goes through a chest that is refused for want of points, one that opens, one whose answer comes
// too late and one that the server turns down.
TEST_F(ObjectivesTest, TheChestOpensOnceThereAreEnoughPoints) {
    Day->TotalObjectivePoints = 40;
    Achievements.Setup(Day);
    Screen->OnOpened();
    // With 40 of 60 points the press brings a message and the player stays on the home screen.
    Screen->OnObjectiveAwardPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Complete more objectives to open chest!");
    EXPECT_EQ(Map.CurrentScreen(), "Home");

    // The change event alone has to turn the button from its count to the claim.
    Inventory.SetResourceItem({ResourceItemTypeEnum::ObjectivePoint, 60, 60});
    EXPECT_TRUE(Button->GetCompleted());
    EXPECT_EQ(Button->GetObjectivesText(), "CLAIM");
    EXPECT_EQ(ViewFaults(*Button), "");
    CollectedReward reward;
    reward.ObjectivePointsRequired = 60;
    reward.GeneratedLootCrateItem = std::make_shared<GeneratedLootCrateItem>();
    reward.GeneratedLootCrateItem->Resources = {{ResourceItemTypeEnum::Rune, 5, 0}};
    Api.Rewards.Put = [&](auto...) { return Answered(reward); };
    Screen->OnObjectiveAwardPressed();
    EXPECT_EQ(Map.CurrentScreen(), "ObjectiveLootCrate");
    EXPECT_EQ(Crates.LootCrateBuildingType(), TileEntityTypeEnum::EpicLootCrate);
    // The crate is asked for after the press, as the crate screen would do, and Pass gives the
    // answer time to arrive.
    const auto crate = Crates.GetLootCrateItem();
    Pass(0.1f);
    EXPECT_EQ(crate.Value(), reward.GeneratedLootCrateItem);
    // The test does not set this type on the reward, so the claim has to fill it in on the same
    // object.
    EXPECT_EQ(crate.Value()->LootCrateType, ItemTypeEnum::EpicLootCrate);
    // The claim takes its 60 points off what is shown: 60 - 60 leaves 0.
    EXPECT_EQ(Screen->GetObjectivesText(), "0/60");

    // What comes out of a chest that the player has left comes out of no other one.
    Inventory.SetResourceItem({ResourceItemTypeEnum::ObjectivePoint, 60, 60});
    // Left open on purpose, so that the player can go back before the server answers.
    const Promise<Ref<CollectedReward>> late;
    Api.Rewards.Put = [&](auto...) { return late; };
    Screen->OnObjectiveAwardPressed();
    Map.GoBack();
    const auto next = Crates.GetLootCrateItem();
    late.Resolve(std::make_shared<CollectedReward>(reward));
    Pass(0.1f);
    // The late answer belonged to the abandoned chest, so the new request must still be waiting.
    EXPECT_TRUE(next.IsPending());

    Inventory.SetResourceItem({ResourceItemTypeEnum::ObjectivePoint, 60, 60});
    Api.Rewards.Put = [](auto...) { return Promise<Ref<CollectedReward>>::Rejected(Error("Refused")); };
    Screen->OnObjectiveAwardPressed();
    const auto refused = Crates.GetLootCrateItem();
    Pass(0.1f);
    // A refusal has to reach whoever waits for the crate, with the server's own words, instead of
    // leaving them waiting.
    EXPECT_EQ(Complaint(refused), "Refused");
}

TEST_F(ObjectivesTest, AnEntryShowsTheTierThatThePlayerWorksOn) {
    const auto tiers = std::make_shared<Achievement>();
    tiers->TieredTasks = {{1, 10}, {2, 50}, {3, 100}};
    // Tier 3 has a goal but no reward, which the last case below relies on.
    tiers->TieredRewards = {{1, {{ResourceItemTypeEnum::Rune, 5}}}, {2, {{ResourceItemTypeEnum::Gold, 7}}}};
    tiers->TierValue = 4;
    Texts.Texts = {{"Achievement.1", "Hunt {0}"}, {"Achievement.1.Singular", "Hunt"}};
    Day->CurrentAchievements.Set(TreasureHunter, tiers);
    Achievements.Setup(Day);
    const auto entry = MakeOwned<TaskListEntryViewModel>(TreasureHunter, tiers, Rows);
    // The cases run in order on one entry. Tier 0 shows the first goal, 10. Tier 1 keeps it while
    // there is something to collect, then gives way to 50 and a reward of 7. Tier 3 is the last
    // and shows 100, and since it has no reward of its own, the 7 of the case before stays.
    struct {
        uint32_t Tier;
        bool CanCollect;
        int Goal, Stars, Reward;
    } const cases[] = {
        {0, false, 10, 0, 5}, {1, true, 10, 1, 5}, {1, false, 50, 1, 7}, {3, false, 100, 3, 7}};
    for (const auto& [tier, canCollect, goal, stars, reward] : cases) {
        const auto next = std::make_shared<Achievement>(*tiers);
        next->CurrentTier = tier;
        // A time one second ago means that the reward can be collected now.
        if (canCollect) next->CanCollectAt = In(-1);
        // Goes through the provider rather than the entry, so the subscription made in the
        // constructor is tested too.
        Achievements.UpdateAchievement(TreasureHunter, next);
        EXPECT_EQ(entry->GetTaskGoal(), goal);
        EXPECT_EQ(entry->GetStarsLit(), stars);
        EXPECT_EQ(entry->GetRewardAmount(), reward);
    }
    EXPECT_EQ(ViewFaults(*entry), "");

    // An objective without the tier that it names says what it can.
    const auto odd = std::make_shared<Achievement>();
    // There is no tier 7 among the tasks, so the count falls back to 1 and the singular key is
    // asked for. It is absent at first and appears only through the update of the texts.
    odd->CurrentTier = 7;
    odd->TieredTasks = {{1, 0}};
    TextUpdates.Arrive = [this] { Texts.Texts["Achievement.2.Singular"] = "From newer texts"; };
    EXPECT_EQ(MakeOwned<TaskListEntryViewModel>(EpicDefender, odd, Rows)->GetTaskName(), "From newer texts");
}

TEST_F(ObjectivesTest, AQuestGivesWhatIsReached) {
    struct Provider : IQuestsProvider {
        int Claims = 0;
        Promise<OrderedMap<QuestTypeEnum, Ref<QuestItem>>> GetQuests() override { return {}; }
        Promise<Ref<QuestItem>> GetQuest(QuestTypeEnum) override { return {}; }
        Promise<> UpdateQuest(QuestTypeEnum, const Ref<QuestItem>&) override { return {}; }
        // Counts the attempt and then fails without saying whether the server has acted, which is
        // a different case from a refusal.
        Promise<Ref<ClaimQuestRewardResponse>> ClaimQuestReward(QuestTypeEnum) override {
            return ++Claims, Promise<Ref<ClaimQuestRewardResponse>>::Rejected(InDoubtException("No answer"));
        }
        Promise<std::pair<std::string, std::string>> GetTitleAndDescription(QuestTypeEnum, int32_t) override {
            return Promise<std::pair<std::string, std::string>>::Resolved(std::pair("Axemen", "Lead them"));
        }
        void Setup(const std::vector<Ref<QuestItem>>&) override {}
        Promise<> Setup() override { return {}; }
    } quests;
    const auto quest = std::make_shared<QuestItem>();
    quest->RequiredValue = 10;
    quest->TierValue = 12;
    const auto entry = MakeOwned<QuestListEntryViewModel>(quest, quests, Notices);
    // The value of 12 is beyond the goal and is shown as 10.
    EXPECT_EQ(entry->GetProgressText(), "10/10");
    EXPECT_EQ(ViewFaults(*entry), "");
    // The quest is not claimable yet, so the press must not reach the provider.
    entry->OnClaimPrizeButtonPressed();
    EXPECT_EQ(quests.Claims, 0);
    quest->IsRewardClaimable = true;
    // A goal of zero must count as fully reached and not lead to a division by it.
    quest->RequiredValue = 0;
    entry->Setup(quest);
    EXPECT_EQ(entry->GetPercentageComplete(), 1);
    entry->OnClaimPrizeButtonPressed();
    EXPECT_EQ(quests.Claims, 1);
    // An unanswered claim may have gone through, so the player is told that it is open, not that
    // it failed.
    EXPECT_EQ(Dialogs.LastMessage, "There was no answer. You will hear if this went through.");
}

TEST_F(ObjectivesTest, OneGuideLeadsAtATime) {
    struct Guide : IObjectiveGuide {
        // Refers to the factory's string, so the record of runs and stops outlasts the single
        // guides.
        std::string& Heard;
        bool Runs = false;
        explicit Guide(std::string& heard) : Heard(heard) {}
        bool IsRunning() const override { return Runs; }
        void Run() override { Runs = true, Heard += "run "; }
        void Stop() override { Runs = false, Heard += "stop "; }
    };
    struct : IObjectiveGuideFactory {
        std::string Heard;
        Owned<IObjectiveGuide> Create(AchievementTypeEnum type) override {
            // Null means that this factory has no guide for the type.
            return type == TurretBuilder ? MakeOwned<Guide>(Heard) : nullptr;
        }
    } turrets;
    ObjectiveGuideService guides(Tutorial, Notices, {&turrets});
    size_t available = 0;
    // Goes through the whole enumeration, so a type that gains or loses a guide changes the count.
    for (const auto& type : TableOf<AchievementTypeEnum>().Members())
        available += guides.ObjectiveGuideAvailable(AchievementTypeEnum(type.Value));
    EXPECT_EQ(available, 11u);

    guides.CreateObjectiveGuide(TurretBuilder);
    // Starting again stops the guide that runs and then runs a new one, hence "run stop run".
    guides.CreateObjectiveGuide(TurretBuilder);
    EXPECT_EQ(turrets.Heard, "run stop run ");
    Tutorial.IsRunning = true;
    // During the tutorial nothing is created, and the guide that already runs is left alone: the
    // record does not change.
    EXPECT_EQ(guides.CreateObjectiveGuide(MortarBuilder), nullptr);
    EXPECT_EQ(Dialogs.LastMessage, "Cannot start objective guide while in the tutorial");
    EXPECT_EQ(turrets.Heard, "run stop run ");
    Tutorial.IsRunning = false;
    // The turret guide is stopped even though its successor does not run and merely shows the
    // general message.
    EXPECT_FALSE(guides.CreateObjectiveGuide(MortarBuilder)->IsRunning());
    EXPECT_EQ(Dialogs.LastMessage, "Finish this objective to get one step closer the prize!");
    EXPECT_EQ(turrets.Heard, "run stop run stop ");
}

} // namespace
} // namespace Palvo
