#include "stores/map/OutlawTradeServiceBridge.h"
#include "stores/map/OutpostServiceBridge.h"
#include "stores/map/VillageServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/empire/EmpireServiceBridge.h"
#include "stores/map/MapSignals.h"
#include "stores/tests/FakeBelongings.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/StoreFixture.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

struct OutpostTest : StoreFixture {
    IApiClientTile Tiles;
    FakeGreatHall Hall;
    struct : FakeBelongings {
        ApplyInventoryItemArgs Applied;
        AppliedInventoryItem Answer;
        Promise<Ref<AppliedInventoryItem>> ApplyInventoryItem(const ApplyInventoryItemArgs& args) override {
            Applied = args;
            return Answered(Answer);
        }
    } Inventory;
    UpdateOutpostCommandSignal Update;
    OutpostServiceBridge Outposts{Api, Tiles, Hall, Inventory, Update, Timers, Logout};
    std::string Heard;

    OutpostTest() {
        Outposts.OnOutpostUpdated.Subscribe(nullptr, [this](uint32_t slot, const Ref<MapEntity>& outpost) {
            Heard +=
                std::to_string(slot) + "=" + (outpost ? std::to_string(outpost->TokenCount) : "none") + " ";
        });
        Outposts.OnOutpostsUnlocked.Subscribe(nullptr, [this] { Heard += "unlocked "; });
    }
    static Ref<MapEntity> Outpost(uint32_t tokens) {
        const auto outpost = std::make_shared<MapEntity>();
        outpost->EntityId = "tower";
        outpost->Location = {12.6f, 7};
        outpost->ParcelId = 3;
        outpost->TokenCount = tokens;
        return outpost;
    }
    void Use(uint32_t levelRequired = 1) {
        PlayerOutpostsRetrieve record;
        record.PlayerOutposts = {{1, nullptr}, {2, Outpost(5)}};
        record.OutpostGhLevelRequired = levelRequired;
        Outposts.Setup(std::make_shared<PlayerOutpostsRetrieve>(record));
    }
};

TEST_F(OutpostTest, KeepsOutpostsBySlot) {
    const auto early = Outposts.HasOutpost(2);
    Use();
    EXPECT_TRUE(early.Value());
    EXPECT_EQ(Outposts.GetSlotId(12, 7, 3, "tower").Value(), 2u);
    EXPECT_EQ(Complaint(Outposts.GetSlotId(13, 7, 3, "tower")),
              "No slot id found for an outpost at location: 13,7 and parcel: 3");
    EXPECT_EQ(Complaint(Outposts.CollectOutpost(1)), "slotId");

    Tiles.Parcel.Outpost.Get = [](uint32_t x, uint32_t, uint32_t, const std::string&) {
        return Answered(TileBuildingRetrieve{x == 12 ? Outpost(6) : nullptr});
    };
    Update.Fire("elsewhere");
    Update.Fire("tower");
    EXPECT_EQ(Complaint(Outposts.GetOutpost(1, 7, 3, "tower")), "TileBuilding response is null!");
    Tiles.Parcel.Outpost.Put = [](uint32_t, uint32_t, uint32_t, const std::string&) {
        return Answered(GeneratedLootCrateItem());
    };
    const Promise<Ref<TileBuildingRetrieve>> late;
    Tiles.Parcel.Outpost.Get = [&](uint32_t, uint32_t, uint32_t, const std::string&) { return late; };
    Outposts.GetOutpost(2);
    Outposts.CollectOutpost(2);
    late.Resolve(std::make_shared<TileBuildingRetrieve>(TileBuildingRetrieve{Outpost(6)}));
    EXPECT_FALSE(Outposts.HasOutpost(2).Value());
    EXPECT_EQ(Outposts.GetAllOutposts().Value().Count(), 2u);

    Outposts.SelectedOutpostTierLevel = OutpostTierLevelEnum::Rare;
    Outposts.SelectedSlotId = 1;
    Inventory.Answer = {.RetrievedCardDealer = Outpost(0), .SlotId = 1};
    Outposts.CreateOutpost(12, 7, 3);
    EXPECT_EQ(Inventory.Applied.ItemType, ItemTypeEnum::OutpostRareCaller);
    EXPECT_EQ(Outposts.SelectedSlotId, 0u);
    EXPECT_EQ(Heard, "2=6 2=none 1=0 ");
}

// The connection breaks, and the tokens of the player and of the outpost change by the gift, or by others.
TEST_F(OutpostTest, LooksForTokensWhoseAnswerWasLost) {
    const struct {
        const char* Case;
        uint32_t SlotBefore, SlotAfter;
        int Given, Arrived;
        const char* End;
    } cases[] = {{"given", 2, 2, 3, 3, "resolved"},
                 {"nothing has come of it", 2, 2, 0, 0, "no answer"},
                 {"somebody else has given", 2, 2, 0, 4, "no answer"},
                 {"given to the outpost of a friend", 0, 1, 3, 3, "resolved"},
                 {"refused by a friend's outpost", 0, 0, 0, 0, "no answer"}};
    for (const auto& each : cases) {
        PlayerOutpostsRetrieve slots;
        const auto stand = [&slots](uint32_t slot, int tokens) {
            slots.PlayerOutposts = {{1, nullptr}, {2, nullptr}};
            if (slot) slots.PlayerOutposts.Set(slot, Outpost(uint32_t(tokens)));
        };
        stand(each.SlotBefore, 5);
        Outposts.Setup(std::make_shared<PlayerOutpostsRetrieve>(slots));
        Resource& owned = Inventory.Resources[ResourceItemTypeEnum::Token];
        owned = {ResourceItemTypeEnum::Token, 9};
        PlayerRetrieve player;
        player.PlayerOutposts = std::make_shared<PlayerOutpostsRetrieve>();
        Api.Get = [player] { return Answered(player); };
        Api.Outposts.Get = [&slots] { return Answered(slots); };
        Tiles.Parcel.Outpost.Tokens.Put = [&](auto...) {
            owned.ResourceValue -= each.Given;
            stand(each.SlotAfter, 5 + each.Arrived);
            return Promise<Ref<OutpostTokenDonationTransaction>>::Rejected(
                HTTPErrorException(0, "no answer"));
        };
        Heard.clear();
        EXPECT_EQ(Complaint(Outposts.Donate(12, 7, 3, "tower", 3)), each.End) << each.Case;
        const std::string news = std::to_string(each.SlotAfter) + "=" + std::to_string(5 + each.Arrived);
        EXPECT_EQ(Heard.find(news) != std::string::npos, each.Arrived > 0) << each.Case;
    }
}

TEST_F(OutpostTest, KnowsWhetherAFriendWasAskedWhenNoAnswerComes) {
    using Error = ErrorTypeEnum;
    Tiles.Parcel.Outpost.Get = [](uint32_t, uint32_t, uint32_t, const std::string&) {
        return Answered(TileBuildingRetrieve{Outpost(6)});
    };
    bool isAsked = false, isLost = false;
    Api.Outposts.Post = [&](const std::string&, const std::string&) {
        if (std::exchange(isAsked, true))
            return Promise<>::Rejected(
                ApiResponseException(Error::SharedOutpostAlreadySentToFriendException));
        return isLost ? Promise<>::Rejected(HTTPErrorException(502, "lost")) : Promise<>::Resolved();
    };
    const auto ask = [&] { return Complaint(Outposts.ShareOutpost(12, 7, 3, "tower", "friend")); };
    EXPECT_EQ(ask(), "resolved");
    EXPECT_THAT(ask(), testing::HasSubstr("AlreadySent"));
    isAsked = false;
    isLost = true;
    EXPECT_EQ(ask(), "resolved");
}

TEST_F(OutpostTest, AsksForAnOutpostThatTheAnswerLacks) {
    PlayerRetrieve player;
    player.PlayerOutposts = std::make_shared<PlayerOutpostsRetrieve>();
    Api.Get = [player] { return Answered(player); };
    PlayerOutpostsRetrieve slots;
    slots.PlayerOutposts = {{2, Outpost(5)}};
    Api.Outposts.Get = [slots] { return Answered(slots); };
    const auto placed = Outposts.CreateOutpost(12, 7, 3);
    ASSERT_TRUE(placed.IsResolved());
    EXPECT_EQ(placed.Value(), Outposts.GetAllOutposts().Value().At(2));
}

TEST_F(OutpostTest, KnowsWhenTheNextAdComesThoughTheAnswerIsLost) {
    Use(4);
    PlayerRetrieve player;
    player.PlayerOutposts = std::make_shared<PlayerOutpostsRetrieve>(PlayerOutpostsRetrieve{{}, In(60), 1});
    Api.Get = [player] { return Answered(player); };
    Api.Outposts.Get = [] { return Answered(PlayerOutpostsRetrieve()); };
    Api.Ad.Post = [](AdTypeEnum, const CreateAdInstanceProtoRequest&) {
        return Promise<Ref<AdInstance>>::Rejected(HTTPErrorException(502, "lost"));
    };
    DateTime heard;
    Outposts.OnGenerateTokensAdRewardRespawnsAtUpdated.Subscribe(nullptr,
                                                                 [&](DateTime next) { heard = next; });
    EXPECT_EQ(Complaint(Outposts.CreateGenerateTokensAd()), "lost");
    EXPECT_EQ(heard, In(60));
}

TEST_F(OutpostTest, UnlocksOnce) {
    Hall.Level = 2;
    Use(4);
    Use(4);
    EXPECT_FALSE(Outposts.GetIsOutpostsUnlocked().Value());
    for (const uint32_t level : {3u, 4u, 5u}) Hall.OnGreatHallLevelChanged.Raise(level);
    EXPECT_EQ(Heard, "unlocked ");

    Outposts.Setup(nullptr);
    EXPECT_TRUE(Outposts.GetIsOutpostsUnlocked().Value());
    EXPECT_EQ(Outposts.GetGenerateTokensAdRewardRespawnsAt().Value(), Time.Utc);
}

TEST(Outlaws, TellHowOftenThePlayerCanPay) {
    struct : StoreFixture {
        void TestBody() override {}
    } fixture;
    IApiClientTile tiles;
    struct : FakePlayerInventory {
        Promise<std::vector<InventoryItem>> GetInventoryItems() override {
            return Promise<std::vector<InventoryItem>>::Resolved(
                std::vector{InventoryItem{.ItemType = InventoryItemTypeEnum::Axeman, .Count = 10}});
        }
        Promise<std::vector<Resource>> GetResourceItems() override {
            return Promise<std::vector<Resource>>::Resolved(
                std::vector<Resource>{{ResourceItemTypeEnum::Gold, 250, 1000}});
        }
    } inventory;
    OutlawTradeServiceBridge outlaws(tiles, fixture.Api, inventory, fixture.Timers);
    const auto amount = [&](std::vector<InventoryItem> items, std::vector<Resource> resources) {
        OutlawRetrieve shop;
        shop.ShopItems = {std::make_shared<OutlawShopItem>()};
        shop.ShopItems[0]->ItemCost = std::move(items);
        shop.ShopItems[0]->ResourceCost = std::move(resources);
        tiles.Parcel.Outlaw.Get = [&](uint32_t, uint32_t, const std::string&, const std::string&) {
            return Answered(shop);
        };
        outlaws.GetShopItems(1, 2, 3, "outlaw");
        return outlaws.GetTradeableAmount(ItemTypeEnum::None).Value();
    };
    const InventoryItem axemen{.ItemType = InventoryItemTypeEnum::Axeman, .Count = 3};
    EXPECT_EQ(amount({axemen}, {{ResourceItemTypeEnum::Gold, 100}}), 2);
    EXPECT_EQ(amount({axemen}, {{ResourceItemTypeEnum::Gold, 0}}), 0);
    EXPECT_EQ(amount({axemen}, {{ResourceItemTypeEnum::Wood, 1}}), 0);
    EXPECT_EQ(amount({{.ItemType = InventoryItemTypeEnum::Axeman, .Count = 11}}, {}), 0);
    EXPECT_EQ(amount({}, {}), INT32_MAX);
    EXPECT_EQ(StoreFixture::Complaint(outlaws.GetShopItem(ItemTypeEnum::Gold)),
              "No Shop Items of ItemTypeEnum: Gold found");
}

TEST_F(OutpostTest, VillagesTellWhoListensOfACapture) {
    IApiClientEmpires empires;
    FakePlayerProfile profile;
    EmpireServiceBridge empire(empires, Api, profile, Timers, Logout);
    empire.Setup(PlayerEmpireInfo{.EmpireId = "home"});
    VillageServiceBridge villages(Tiles, empires, empire);
    int captures = 0;
    villages.OnMapVillageCaptured.Subscribe(nullptr, [&] {
        ++captures;
        throw Error("A listener failed");
    });
    Tiles.Parcel.Village.Put = [](auto...) { return Answered(CaptureMapVillageRetrieve()); };
    EXPECT_TRUE(villages.CaptureVillage(1, 2, 3, "village").IsResolved());
    EXPECT_EQ(captures, 1);

    // An answer that is lost makes no failure of a village that was captured.
    Tiles.Parcel.Village.Put = [](auto...) {
        return Promise<Ref<CaptureMapVillageRetrieve>>::Rejected(HTTPErrorException(0, "no answer"));
    };
    for (const char* holder : {"home", "others"}) {
        Tiles.Parcel.Village.Get = [holder](auto...) {
            const auto village = std::make_shared<MapEntity>();
            village->EmpireOwnerId = holder;
            return Answered(MapVillageRetrieve{village});
        };
        EXPECT_EQ(Complaint(villages.CaptureVillage(1, 2, 3, "village")),
                  holder == std::string("home") ? "resolved" : "no answer");
    }
    EXPECT_EQ(captures, 2);
}

} // namespace
} // namespace Palvo
