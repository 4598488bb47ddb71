#include "stores/inventory/PlayerInventory.h"

#include "api/records/RequestNumbers.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/FakeShopProvider.h"
#include "stores/tests/StoreFixture.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

using testing::ElementsAre;

Resource Amount(ResourceItemTypeEnum type, int32_t value, int32_t capacity = 1000) {
    return {type, value, capacity};
}
InventoryItem Items(InventoryItemTypeEnum type, uint32_t count) {
    InventoryItem item;
    item.ItemType = type;
    item.Count = count;
    return item;
}

struct PlayerInventoryTest : StoreFixture {
    using enum ResourceItemTypeEnum;

    FakeShopProvider Shop;
    UpdatePlayerInventoryETagSignal ETag;
    GoldValueSignal GoldValue;
    StoneValueSignal StoneValue;
    WoodValueSignal WoodValue;
    RuneValueSignal RuneValue;
    PlayerInventory Stock{Api, Shop, Time, Timers, Logout, ETag, GoldValue, StoneValue, WoodValue, RuneValue};
    std::string Asked, Tag = "one";
    std::string OnServer = "gold";

    PlayerInventoryTest() {
        Api.Inventory.Head = [this] {
            Asked += "HEAD ";
            return Tag.empty() ? Promise<std::string>::Rejected(Error("offline"))
                               : Promise<std::string>::Resolved(Tag);
        };
        Api.Inventory.Get = [this] {
            Asked += "GET ";
            if (OnServer.empty()) return Promise<Ref<InventoryRetrieve>>::Rejected(Error("offline"));
            return Answered(InventoryRetrieve{Holding({Amount(Gold, 300)}), Tag});
        };
    }
    static Ref<Inventory> Holding(std::vector<Resource> resources, std::vector<InventoryItem> items = {}) {
        return std::make_shared<Inventory>(Inventory{std::move(resources), std::move(items)});
    }
    void Fill() {
        ETag.Fire("one"); // the answer's news come first
        Stock.Setup(
            *Holding({Amount(Gold, 100), Amount(Wood, 50)}, {Items(InventoryItemTypeEnum::Axeman, 3)}));
    }
};

TEST_F(PlayerInventoryTest, AsksTheServerOnlyForWhatHasChanged) {
    const auto early = Stock.GetResourceItem(Gold);
    EXPECT_TRUE(early.IsPending());
    Fill();
    EXPECT_EQ(early.Value(), Amount(Gold, 100));
    Stock.GetResourceItems();
    Stock.GetInventoryItems();
    EXPECT_EQ(Asked, "HEAD ");
    Pass(1);
    Tag = "two";
    EXPECT_EQ(Stock.GetResourceItem(Gold).Value(), Amount(Gold, 300));
    EXPECT_EQ(Asked, "HEAD HEAD GET ");
}

TEST_F(PlayerInventoryTest, KeepsWhatTheAnswerToALaterRequestHasTold) {
    Fill();
    const auto answer = [](uint64_t number, auto use) {
        const uint64_t before = std::exchange(RequestNumbers::Answered, number);
        use();
        RequestNumbers::Answered = before;
    };
    answer(7, [&] { Stock.UpdateResources({Amount(Gold, 900)}); });
    answer(5, [&] { Stock.Setup(*Holding({Amount(Gold, 100), Amount(Wood, 60)})); });
    EXPECT_EQ(Stock.GetResourceItem(Gold).Value().ResourceValue, 900);
    EXPECT_EQ(Stock.GetResourceItem(Wood).Value().ResourceValue, 60);
    answer(8, [&] { Stock.Setup(*Holding({Amount(Gold, 50)})); });
    EXPECT_EQ(Stock.GetResourceItem(Gold).Value().ResourceValue, 50);
}

// The server may have seen the later request first.
TEST_F(PlayerInventoryTest, AsksAnewWhenItHasDroppedSomething) {
    Fill();
    Pass(1);
    Stock.GetResourceItem(Gold);
    Asked.clear();
    const uint64_t before = std::exchange(RequestNumbers::Answered, 7);
    Stock.UpdateResources({Amount(Gold, 900)});
    RequestNumbers::Answered = 5;
    Stock.UpdateResources({Amount(Gold, 500)});
    RequestNumbers::Answered = 8;
    Pass(1);
    EXPECT_EQ(Asked, "HEAD GET ");
    EXPECT_EQ(Stock.GetResourceItem(Gold).Value().ResourceValue, 300);
    RequestNumbers::Answered = before;
}

TEST_F(PlayerInventoryTest, RecoversFromAFailedDownload) {
    Fill();
    Pass(1);
    Tag = "two";
    OnServer.clear();
    EXPECT_TRUE(Stock.CanAfford(std::vector{Amount(Gold, 100)}).Value());
    EXPECT_EQ(Stock.GetResourceItem(Gold).Value().ResourceValue, 100);
    Pass(1);
    OnServer = "gold";
    EXPECT_EQ(Stock.GetResourceItem(Gold).Value().ResourceValue, 300);
}

TEST_F(PlayerInventoryTest, AnswersWhoeverWasEarlyThoughTheNextCheckFails) {
    Tag.clear();
    const auto early = Stock.GetResourceItem(Gold);
    Fill();
    EXPECT_EQ(early.Value().ResourceValue, 100);
}

TEST_F(PlayerInventoryTest, AnswersWhatItKnowsWhenTheServerIsSilent) {
    Fill();
    Pass(1);
    Api.Inventory.Head = [] { return Promise<std::string>(); };
    Api.Inventory.Get = [] { return Promise<Ref<InventoryRetrieve>>(); };
    const auto checked = Stock.GetResourceItem(Gold);
    EXPECT_TRUE(checked.IsPending());
    Pass(0.5);
    EXPECT_EQ(checked.Value().ResourceValue, 100);
    Stock.Setup();
    const auto reloaded = Stock.GetResourceItem(Gold);
    Pass(1);
    EXPECT_TRUE(reloaded.IsPending()); // for it is known to have changed
    Pass(1);
    EXPECT_EQ(reloaded.Value().ResourceValue, 100);
}

TEST_F(PlayerInventoryTest, ReplacesResourcesAndTellsOfEachChange) {
    Fill();
    std::vector<std::vector<Resource>> heard;
    std::vector<int32_t> gold;
    Stock.OnResourceItemsChanged.Subscribe(nullptr,
                                           [&](const auto& resources) { heard.push_back(resources); });
    GoldValue.Subscribe(nullptr, [&](const Resource& resource) { gold.push_back(resource.ResourceValue); });
    Stock.UpdateResources({Amount(Gold, 120), Amount(Rune, 5)});
    ASSERT_EQ(heard.size(), 2u);
    EXPECT_THAT(heard[1], ElementsAre(Amount(Wood, 50), Amount(Gold, 120), Amount(Rune, 5)));
    EXPECT_THAT(gold, ElementsAre(120, 120));

    EXPECT_TRUE(Stock.CanAfford(std::vector{Amount(Gold, 120), Amount(Wood, 50)}).Value());
    EXPECT_FALSE(Stock.CanAfford(std::vector{Amount(Gold, 1), Amount(Stone, 1)}).Value());
    EXPECT_TRUE(Stock.CanAfford(std::vector<Resource>()).Value());
    EXPECT_EQ(Complaint(Stock.GetResourceItem(Stone)), "No such item with type Stone!");
}

TEST_F(PlayerInventoryTest, AppliesChangesWhenTheyFallDueEvenOffline) {
    Fill();
    Pass(1);
    Tag.clear();
    int occurred = 0;
    Stock.OnResourceTransactionOccurs.Subscribe(nullptr, [&] { ++occurred; });
    Stock.SetInvetoryQueue({{Gold, 950, 0, In(0)}, {Stone, 7, 70, In(0)}, {Wood, 1, 0, In(10)}});
    for (int frame = 0; frame < 3; ++frame) {
        Pass(0.4f);
        Stock.Tick();
    }
    EXPECT_EQ(occurred, 2);
    Tag = "one";
    Pass(1);
    EXPECT_THAT(Stock.GetResourceItems().Value(),
                ElementsAre(Amount(Wood, 50), Amount(Gold, 1050), Amount(Stone, 7, 70)));
}

TEST_F(PlayerInventoryTest, FlagsKindsThatThePlayerDidNotOwn) {
    using enum InventoryItemTypeEnum;
    EXPECT_FALSE(Stock.IsNewInventoryItem(Archer).Value());
    Fill();
    Stock.UpdateInventory({Items(Axeman, 4), Items(Archer, 1)});
    EXPECT_FALSE(Stock.IsNewInventoryItem(Axeman).Value());
    EXPECT_TRUE(Stock.IsNewInventoryItem(Archer).Value());
    EXPECT_TRUE(Stock.CanAfford(std::vector{Items(Axeman, 4)}).Value());
    EXPECT_FALSE(Stock.CanAfford(std::vector{Items(Axeman, 5)}).Value());
    EXPECT_EQ(Stock.GetItemRarity(Axeman).Value(), ItemRarityTypeEnum::None);
    EXPECT_EQ(Complaint(Stock.GetInventoryItemStats(Axeman)), "No such item stat with type Axeman!");
    Fill();
    EXPECT_FALSE(Stock.IsNewInventoryItem(Archer).Value());
}

TEST_F(PlayerInventoryTest, AppliesAnItemAndPassesTheShopTimeOn) {
    AppliedInventoryItem applied;
    applied.UpdatedShopResetAt = In(60);
    Api.Inventory.Post = [&](const ApplyInventoryItemArgs&) { return Answered(applied); };
    EXPECT_TRUE(Stock.ApplyInventoryItem({}).IsResolved());
    EXPECT_EQ(Shop.ResetTime, In(60));
}

TEST_F(PlayerInventoryTest, WaitsAfterEachLogout) {
    Fill();
    for (int round = 0; round < 2; ++round) {
        Logout.Fire();
        const auto waiting = Stock.GetResourceItems();
        EXPECT_TRUE(waiting.IsPending());
        Fill();
        EXPECT_TRUE(waiting.IsResolved());
    }
}

} // namespace
} // namespace Palvo
