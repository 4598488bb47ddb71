#include "stores/events/NewFeaturePopupProviderBridge.h"
#include "stores/events/QuestsProviderBridge.h"
#include "stores/events/SeasonalContestProviderBridge.h"

#include "api/records/events/Achievements.h"
#include "api/records/events/Events.h"
#include "api/records/inbox/Alerts.h"
#include "api/tests/ApiFakes.h"
#include "foundation/CultureProviderBridge.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/tests/FakeTextProvider.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct EventStoresTest : StoreFixture {
    FakeTextProvider Texts;
    FakeApplication Application;
    CultureProviderBridge Cultures{Application};
};

TEST_F(EventStoresTest, ShowANewFeatureOnce) {
    NewFeaturePopupProviderBridge popups(Api, Timers, Logout);
    const auto early = popups.HasNewFeaturePopup();
    popups.Setup(std::make_shared<NewFeaturePopup>());
    EXPECT_TRUE(early.Value());
    EXPECT_TRUE(popups.GetLatestNewFeaturePopup().IsResolved());
    EXPECT_EQ(Complaint(popups.GetLatestNewFeaturePopup()), "No latest new feature popup!");
}

TEST_F(EventStoresTest, KeepQuestsAndTheirTexts) {
    QuestsProviderBridge quests(Api, Texts, Cultures, Timers, Logout);
    const auto quest = std::make_shared<QuestItem>();
    quest->QuestType = QuestTypeEnum::AxemanArmy;
    const auto early = quests.GetQuest(QuestTypeEnum::AxemanArmy);
    quests.Setup({quest});
    EXPECT_EQ(early.Value(), quest);
    EXPECT_EQ(Complaint(quests.GetQuest(QuestTypeEnum::AirBender)), "Quest doesn't exist!");
    EXPECT_EQ(Complaint(quests.UpdateQuest(QuestTypeEnum::AirBender, quest)), "No quest to update!");

    using Pair = std::pair<std::string, std::string>;
    EXPECT_EQ(quests.GetTitleAndDescription(QuestTypeEnum::AxemanArmy, 12500).Value(),
              Pair("Axeman Army", "Deploy a total of 12,500 Axemen in Battle"));
    EXPECT_EQ(quests.GetTitleAndDescription(QuestTypeEnum(7), 1).Value(), Pair());
    Texts.Texts["QuestTypeEnum.1206.Description"] = "{0}!";
    EXPECT_EQ(quests.GetTitleAndDescription(QuestTypeEnum::AxemanArmy, 900).Value(),
              Pair("Axeman Army", "900!"));
}

TEST_F(EventStoresTest, KnowAQuestThatWasPaidWithoutAnAnswer) {
    QuestsProviderBridge quests(Api, Texts, Cultures, Timers, Logout);
    const auto quest = std::make_shared<QuestItem>(
        QuestItem{.QuestType = QuestTypeEnum::AxemanArmy, .Tier = 2, .IsRewardClaimable = true});
    quests.Setup({quest});
    QuestItem now = *quest;
    Api.Quests.Get = [&] { return Answered(QuestsRetrieve{{std::make_shared<QuestItem>(now)}}); };
    Api.Quests.Put = [](QuestTypeEnum) {
        return Promise<Ref<ClaimQuestRewardResponse>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    uint32_t shownTier = 2;
    quests.OnQuestUpdated.Subscribe(
        nullptr, [&](QuestTypeEnum, const Ref<QuestItem>& updated) { shownTier = updated->Tier; });
    EXPECT_EQ(Complaint(quests.ClaimQuestReward(QuestTypeEnum::AxemanArmy)), "No answer");
    now.Tier = 3; // which is complete already
    EXPECT_EQ(quests.ClaimQuestReward(QuestTypeEnum::AxemanArmy).Value()->UpdatedQuests[0]->Tier, 3u);
    EXPECT_EQ(shownTier, 3u);
}

TEST_F(EventStoresTest, AnswerForTheSeasonalContest) {
    struct : FakePlayerInventory {
        Promise<InventoryItem> GetInventoryItem(InventoryItemTypeEnum) override {
            return Promise<InventoryItem>::Rejected(Error("The player has none"));
        }
    } inventory;
    inventory.Resources[ResourceItemTypeEnum::Token].ResourceValue = 4;
    SeasonalContestProviderBridge contest(inventory, Texts, Application);
    EXPECT_EQ(Complaint(contest.GetPrize(1)),
              "SeasonalContestProviderBridge.GetPrize event item or its contest prizes is null");

    const auto event = std::make_shared<EventItem>();
    event->EventType = EventTypeEnum::SEASONAL_CONTEST_HALLOWEEN;
    event->ContestPrizes = {{1, 1}, {2, 5}, {4, 20}};
    contest.Setup(event);
    EXPECT_EQ(contest.GetPrize(5).Value().TopPlace, 2);
    EXPECT_EQ(Complaint(contest.GetPrize(21)),
              "SeasonalContestProviderBridge.GetPrize prize not found for leaderboard placing 21");
    EXPECT_EQ(contest.GetSeasonalCollectibleItemName().Value(), "Jack-o'-lanterns");
    for (const auto& [type, count] : {std::pair(ItemTypeEnum::Token, 4u), {ItemTypeEnum::FireWood, 0u}}) {
        event->ContributionItemTypeRequired = type;
        EXPECT_EQ(contest.GetCurrentCollectionCount().Value(), count);
    }
    event->ContributionItemTypeRequired = ItemTypeEnum(9999);
    EXPECT_EQ(
        Complaint(contest.GetCurrentCollectionCount()),
        "SeasonalContestProviderBridge.GetCurrentCollectionCount 9999 is not a resource or inventory item");
}

} // namespace
} // namespace Palvo
