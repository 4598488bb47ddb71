/*
 * Checks how ResponseHandler spreads the updates in a server answer over the stores. A test fills
 * a protocol message, turns it into updates with UpdatesOf and passes them to Use, and gMock
 * expectations say which store has to be told what. Inventory, production, radius and quests are
 * mocks; the other stores throw as soon as they are reached, which shows whether one broken store
 * holds up the rest.
 */
#include "api/pipeline/ResponseTypes.h"
#include "api/records/events/Achievements.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shop.h"
#include "stores/ResponseHandler.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/map/MapSignals.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Palvo {
namespace {

using testing::_;
using testing::IsEmpty;
using testing::NiceMock;
using testing::SizeIs;

// Stands in for the inventory. A method that returns a promise and has no action set gives a
// default-constructed one that nobody settles, so a test that needs an answer has to set it.
struct MockInventory : IPlayerInventory {
    MOCK_METHOD(Promise<std::vector<InventoryItem>>, GetInventoryItems, (), (override));
    MOCK_METHOD(Promise<InventoryItem>, GetInventoryItem, (InventoryItemTypeEnum), (override));
    MOCK_METHOD(Promise<>, SetInventoryItem, (const InventoryItem&), (override));
    MOCK_METHOD(Promise<InventoryItem>, UpgradeInventoryItem, (InventoryItemTypeEnum), (override));
    MOCK_METHOD(Promise<Ref<AppliedInventoryItem>>, ApplyInventoryItem, (const ApplyInventoryItemArgs&),
                (override));
    // CanAfford is overloaded for items and resources, and Setup with and without an argument; the
    // parameter list tells the macro which one it overrides.
    MOCK_METHOD(Promise<bool>, CanAfford, (const std::vector<InventoryItem>&), (override));
    MOCK_METHOD(Promise<>, UpdateInventory, (const std::vector<InventoryItem>&), (override));
    MOCK_METHOD(Promise<bool>, IsNewInventoryItem, (InventoryItemTypeEnum), (override));
    MOCK_METHOD(Promise<>, SetInventoryItemNew, (InventoryItemTypeEnum, bool), (override));
    MOCK_METHOD(Promise<ItemRarityTypeEnum>, GetItemRarity, (InventoryItemTypeEnum), (override));
    MOCK_METHOD(Promise<std::vector<Resource>>, GetResourceItems, (), (override));
    MOCK_METHOD(Promise<Resource>, GetResourceItem, (ResourceItemTypeEnum), (override));
    MOCK_METHOD(Promise<>, SetResourceItem, (const Resource&), (override));
    MOCK_METHOD(Promise<bool>, CanAfford, (const std::vector<Resource>&), (override));
    MOCK_METHOD(Promise<>, UpdateResources, (const std::vector<Resource>&), (override));
    MOCK_METHOD(Promise<std::vector<Ref<InventoryItemStats>>>, GetAllInventoryItemStats, (), (override));
    MOCK_METHOD(Promise<Ref<InventoryItemStats>>, GetInventoryItemStats, (InventoryItemTypeEnum), (override));
    MOCK_METHOD(void, SetInvetoryQueue, (const std::vector<ResourceTransaction>&), (override));
    MOCK_METHOD(void, Setup, (const Inventory&), (override));
    MOCK_METHOD(Promise<>, Setup, (), (override));
};

struct MockProduction : IPlayerProduction {
    MOCK_METHOD(Promise<bool>, GetIsResourceProductionAdBoosted, (ResourceItemTypeEnum), (override));
    MOCK_METHOD(Promise<int32_t>, GetGoldProductionPerHour, (), (override));
    MOCK_METHOD(Promise<int32_t>, GetGoldBaseProductionPerHour, (), (override));
    MOCK_METHOD(Promise<bool>, GetIsGoldProductionBoosted, (), (override));
    MOCK_METHOD(Promise<bool>, GetIsGoldProductionAdBoosted, (), (override));
    MOCK_METHOD(Promise<int32_t>, GetWoodProductionPerHour, (), (override));
    MOCK_METHOD(Promise<int32_t>, GetWoodBaseProductionPerHour, (), (override));
    MOCK_METHOD(Promise<bool>, GetIsWoodProductionBoosted, (), (override));
    MOCK_METHOD(Promise<bool>, GetIsWoodProductionAdBoosted, (), (override));
    MOCK_METHOD(Promise<int32_t>, GetStoneProductionPerHour, (), (override));
    MOCK_METHOD(Promise<int32_t>, GetStoneBaseProductionPerHour, (), (override));
    MOCK_METHOD(Promise<bool>, GetIsStoneProductionBoosted, (), (override));
    MOCK_METHOD(Promise<bool>, GetIsStoneProductionAdBoosted, (), (override));
    MOCK_METHOD(Promise<Ref<ResourceProductionInfo>>, GetProductionInfo, (ResourceItemTypeEnum), (override));
    MOCK_METHOD(void, Setup, (const PlayerProduction&), (override));
    MOCK_METHOD(Promise<>, Setup, (), (override));
    MOCK_METHOD(Promise<>, CollectBuildingResources, (ItemTypeEnum), (override));
    MOCK_METHOD(void, UpdateActiveBoosts, (const std::vector<Ref<ResourceBoostItem>>&), (override));
    MOCK_METHOD(void, UpdateProductionRate, (ResourceItemTypeEnum, int32_t), (override));
    MOCK_METHOD(void, ClearActiveBoosts, (), (override));
};

// GetPresentRadius isn't mocked, so the interface's own version applies.
struct MockRadius : IPlayableRadius {
    MOCK_METHOD(Promise<double>, GetPlayableRadius, (), (override));
    MOCK_METHOD(Promise<double>, GetPreviousPlayableRadius, (), (override));
    MOCK_METHOD(Promise<bool>, GetPlayableRadiusAvailable, (), (override));
    MOCK_METHOD(void, SetBasePlayableRadius, (double, double, DateTime), (override));
    MOCK_METHOD(void, OnGreatHallChanged, (DateTime), (override));
    MOCK_METHOD(void, SetPlayableRadiusBoost, (const Ref<ResourceBoostItem>&), (override));
    MOCK_METHOD(Promise<bool>, IsBoosted, (), (override));
};

// Types with a comma between template arguments need an alias, since the MOCK_METHOD macro would
// split them at the comma.
struct MockQuests : IQuestsProvider {
    using Quests = OrderedMap<QuestTypeEnum, Ref<QuestItem>>;
    using Texts = std::pair<std::string, std::string>;
    MOCK_METHOD(Promise<Quests>, GetQuests, (), (override));
    MOCK_METHOD(Promise<Ref<QuestItem>>, GetQuest, (QuestTypeEnum), (override));
    MOCK_METHOD(Promise<>, UpdateQuest, (QuestTypeEnum, const Ref<QuestItem>&), (override));
    MOCK_METHOD(Promise<Ref<ClaimQuestRewardResponse>>, ClaimQuestReward, (QuestTypeEnum), (override));
    MOCK_METHOD(Promise<Texts>, GetTitleAndDescription, (QuestTypeEnum, int32_t), (override));
    MOCK_METHOD(void, Setup, (const std::vector<Ref<QuestItem>>&), (override));
    MOCK_METHOD(Promise<>, Setup, (), (override));
};

// The error is thrown when the handler first asks for the store, not when the handler is made. The
// return type is written out because a body that just throws would be deduced as void.
template <class T> Lazy<T> Missing() {
    return Lazy<T>([]() -> T& { throw Error("This store is broken"); });
}

struct ResponseHandlerTest : testing::Test {
    NiceMock<MockInventory> Inventory;
    NiceMock<MockProduction> Production;
    NiceMock<MockRadius> Radius;
    NiceMock<MockQuests> Quests;
    RefreshCurrentTileSignal TileSignal;
    UpdatePlayerInventoryETagSignal ETagSignal;
    std::vector<std::string> ETags;
    // Has to stay below the mocks and signals: members are built in order of declaration, and
    // Needs is filled with them.
    Owned<ResponseHandler> Handler = MakeOwned<ResponseHandler>(
        ResponseHandler::Needs{Inventory, Missing<IAchievementsProvider>(), Missing<IAlertIconService>(),
                               Missing<INotificationService>(), Quests, Missing<IDialogService>(),
                               Missing<IBannerService>(), Production, Missing<ISubscriptionProvider>(),
                               Missing<IDailyRewardProvider>(), Radius, TileSignal, ETagSignal});

    ResponseHandlerTest() {
        // Collects the tags the handler passes on, in order; an empty list means that none was
        // announced.
        ETagSignal.Subscribe(nullptr, [this](const std::string& etag) { ETags.push_back(etag); });
    }
};

TEST_F(ResponseHandlerTest, ReplacesTheQueueAndUpdatesResources) {
    ApplyExchangeProtoResponse response;
    response.InventoryEtag = "v1";
    // Once for each call of Use: the queue is replaced even when the answer brings nothing for it.
    EXPECT_CALL(Inventory, SetInvetoryQueue(IsEmpty())).Times(2);
    // Expected once, for the second answer. NiceMock is silent just about methods without
    // expectations, so a call with an empty list for the first answer would fail here.
    EXPECT_CALL(Inventory, UpdateResources(SizeIs(1)));
    Handler->Use(UpdatesOf(response));
    // The answer names v1 but changes nothing in the inventory, so the tag is held back; the entry
    // added below lets it through.
    EXPECT_THAT(ETags, IsEmpty());

    response.UpdatedPlayerInventory.push_back({.ResourceType = 1, .ResourceValue = 5});
    Handler->Use(UpdatesOf(response));
    EXPECT_EQ(ETags, std::vector<std::string>{"v1"});
}

TEST_F(ResponseHandlerTest, KeepsTheRadiusBoostWhenAllBoostsEnd) {
    CreateAdInstanceProtoResponse response;
    EXPECT_CALL(Production, UpdateActiveBoosts(IsEmpty()));
    // An empty list is still passed to the production, but the radius isn't told, so its boost
    // stays.
    EXPECT_CALL(Radius, SetPlayableRadiusBoost(_)).Times(0);
    Handler->Use(UpdatesOf(response));

    response.UpdatedActiveBoosts.push_back({.SourceType = 700});
    response.UpdatedActiveBoosts.push_back({.SourceType = 220});
    EXPECT_CALL(Production, UpdateActiveBoosts(SizeIs(2)));
    // Production gets both boosts, the radius the one from PlayerRadiusBooster. gMock tries the
    // newest expectation first, so this call doesn't count against the Times(0) above, but a boost
    // from another source still would. Pointee also fails on null.
    EXPECT_CALL(Radius, SetPlayableRadiusBoost(testing::Pointee(testing::Field(
                            &ResourceBoostItem::SourceType, ItemTypeEnum::PlayerRadiusBooster))));
    Handler->Use(UpdatesOf(response));
}

TEST_F(ResponseHandlerTest, GoesOnAfterABrokenStoreAndSkipsUnknownQuests) {
    ClaimQuestRewardProtoResponse response;
    // The icon and the notification flag are for stores made with Missing; the quests below have
    // to be handled all the same.
    response.AlertIcons.emplace_back();
    response.PendingPushNotifications = true;
    response.UpdatedQuests.push_back({.QuestType = 1201});
    response.UpdatedQuests.push_back({.QuestType = 1202});
    // A rejected GetQuest marks 1201 as unknown, and it is skipped. For 1202 the promise resolves,
    // and that is enough, though the quest in it is null.
    ON_CALL(Quests, GetQuest(QuestTypeEnum(1201)))
        .WillByDefault(testing::Return(Promise<Ref<QuestItem>>::Rejected(Error("Quest doesn't exist!"))));
    ON_CALL(Quests, GetQuest(QuestTypeEnum(1202)))
        .WillByDefault(testing::Return(Promise<Ref<QuestItem>>::Resolved(nullptr)));
    // Also fails if 1201 is updated, as that call would match no expectation.
    EXPECT_CALL(Quests, UpdateQuest(QuestTypeEnum(1202), _));
    Handler->Use(UpdatesOf(response));
}

} // namespace
} // namespace Palvo
