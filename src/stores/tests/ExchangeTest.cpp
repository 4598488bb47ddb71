#include "api/records/inventory/Inventory.h"
#include "api/records/shop/Ads.h"
#include "stores/base/EagleTempleServiceBridge.h"
#include "stores/inventory/CraftingServiceBridge.h"
#include "stores/inventory/TradingServiceBridge.h"
#include "stores/tests/FakeBelongings.h"
#include "stores/tests/StoreFixture.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

struct ExchangeTest : StoreFixture {
    using enum ItemTypeEnum;
};

// The player's things, and what can be crafted of them.
struct Workshop : FakeBelongings {
    Ref<InventoryItemStats> Stats = std::make_shared<InventoryItemStats>();
    Promise<Ref<InventoryItemStats>> GetInventoryItemStats(InventoryItemTypeEnum) override {
        return Promise<Ref<InventoryItemStats>>::Resolved(Stats);
    }
};

TEST_F(ExchangeTest, TempleCountsTheTokensThatItemsAreWorth) {
    FakePlayerInventory belongings;
    EagleTempleServiceBridge temple(Api, belongings, Timers);
    temple.Setup({{{Axeman, 5}, {Archer, 8}}});
    const Resource worth = temple.GetExchangeRate({{Axeman, 3}, {Archer, 2}, {Dragon, 1}}).Value();
    EXPECT_EQ(worth, (Resource{ResourceItemTypeEnum::Token, 31}));

    Promise<Ref<InventoryRetrieve>> answer;
    Api.Inventory.Get = [&] { return answer; };
    temple.Setup();
    const auto fresh = temple.GetExchangeRate({{Axeman, 1}});
    EXPECT_TRUE(fresh.IsPending());
    InventoryRetrieve inventory;
    inventory.EagleTempleRetrieve = std::make_shared<EagleTempleRetrieve>();
    inventory.EagleTempleRetrieve->TokenExchangeRates = {{Axeman, 6}};
    answer.Resolve(std::make_shared<InventoryRetrieve>(inventory));
    EXPECT_EQ(fresh.Value().ResourceValue, 6);
}

// The connection breaks, and what the player owns changes by the trade, by something else, or both.
TEST_F(ExchangeTest, TradesWhoseAnswerWasLostAreLookedFor) {
    const struct {
        const char* Case;
        int Given, Got;
        const char* End;
    } cases[] = {{"traded", -5, 5, "resolved"},
                 {"nothing has come of it", 0, 0, "no answer"},
                 {"the price was paid for something else", -5, 0, "no answer"},
                 {"the same was found elsewhere", 0, 5, "no answer"},
                 {"traded, and more of the price collected", 20, 5, "resolved"}};
    using Kind = ResourceItemTypeEnum;
    Workshop belongings;
    belongings.Stats->SpellStats[SpellTypeEnum::HealSpell].Add(
        1, SpellLevelStat{.CraftItemCost = {{InventoryItemTypeEnum::FireWood, 1}}});
    EagleTempleServiceBridge temple(Api, belongings, Timers);
    TradingServiceBridge hut(Api, belongings);
    CraftingServiceBridge lab(belongings, Api);
    const auto resource = [&](Kind type) -> int32_t& { return belongings.Resources[type].ResourceValue; };
    const auto item = [&](size_t index) -> uint32_t& { return belongings.Items[index].Count; };
    const HTTPErrorException lost(0, "no answer");
    for (const auto& each : cases) {
        for (const Kind type : {Kind::Token, Kind::Gold, Kind::Wood}) belongings.Resources[type] = {type, 10};
        belongings.Items = {{InventoryItemTypeEnum::HealSpell, 10},
                            {InventoryItemTypeEnum::FireWood, 10},
                            {InventoryItemTypeEnum::Axeman, 10}};
        Api.Inventory.Exchange.Put = [&](const auto&) {
            item(2) += uint32_t(each.Given), resource(Kind::Token) += each.Got;
            return Promise<Ref<EagleTempleExchangeTransaction>>::Rejected(lost);
        };
        Api.Inventory.ResourceExchange.Put = [&](auto...) {
            resource(Kind::Wood) += each.Given, resource(Kind::Gold) += each.Got;
            return Promise<Ref<TradeTransaction>>::Rejected(lost);
        };
        Api.Inventory.Craft.Put = [&](const auto&) {
            item(1) += uint32_t(each.Given), item(0) += uint32_t(each.Got);
            return Promise<Ref<CraftingTransaction>>::Rejected(lost);
        };
        EXPECT_EQ(Complaint(temple.Exchange({{Axeman, 5}})), each.End) << each.Case;
        EXPECT_EQ(Complaint(hut.Trade(Wood, 5, Gold)), each.End) << each.Case;
        EXPECT_EQ(Complaint(lab.Craft({HealSpell, 5})), each.End) << each.Case;
    }
    // There is no room for what was bought.
    belongings.Resources[Kind::Gold] = {Kind::Gold, 10, 10};
    Api.Inventory.ResourceExchange.Put = [&](auto...) {
        resource(Kind::Wood) -= 1;
        return Promise<Ref<TradeTransaction>>::Rejected(lost);
    };
    EXPECT_EQ(Complaint(hut.Trade(Wood, 5, Gold)), "resolved");
}

TEST_F(ExchangeTest, HutFetchesItsOffersWhenTheyAreAskedFor) {
    FakePlayerInventory belongings;
    TradingServiceBridge hut(Api, belongings);
    int fetches = 0;
    Promise<Ref<ExchangeRates>> answer;
    Api.Inventory.ResourceExchange.Get = [&] { return ++fetches, answer; };
    const auto all = hut.GetAllTradeoffers();
    const auto special = hut.GetSpecialTradeOffer();
    EXPECT_EQ(fetches, 1);
    answer.Resolve(std::make_shared<ExchangeRates>(ExchangeRates{In(60), {{Gold, 1, Wood, 2}}}));
    EXPECT_EQ(all.Value().size(), 1u);
    EXPECT_EQ(Complaint(special), "No special offer was found in TradingServiceBridge.GetSpecialOffer");
    EXPECT_EQ(hut.GetTradeOfferExpiration().Value(), In(60));
    EXPECT_EQ(fetches, 1);

    Pass(61);
    EXPECT_EQ(hut.GetTradeOfferExpiration().Value(), In(-1)); // what the server still says
    EXPECT_EQ(fetches, 2);
    answer = Promise<Ref<ExchangeRates>>::Rejected(Error("offline"));
    EXPECT_EQ(Complaint(hut.GetTradeOfferExpiration()), "offline");
    answer = Answered(ExchangeRates{In(60), {{Gold, 1, Wood, 2, true}}});
    EXPECT_TRUE(hut.GetSpecialTradeOffer().Value().IsSpecialOffer);
}

TEST_F(ExchangeTest, LabCraftsSpellsOfMaterials) {
    using Kind = InventoryItemTypeEnum;
    Workshop inventory;
    SpellStatsTable& spells = inventory.Stats->SpellStats;
    const SpellLevelStat costly{.CraftItemCost = {{Kind::CrystalHammer, 2}, {Kind::FireWood, 1}}};
    spells[SpellTypeEnum::HealSpell].Add(1, costly);
    spells[SpellTypeEnum::FreezeSpell].Add(1, SpellLevelStat());
    spells[SpellTypeEnum::FreezeSpell].Add(2, costly);
    spells[SpellTypeEnum::RageSpell].Add(1, SpellLevelStat());
    inventory.Items = {{Kind::CrystalHammer, 7}, {Kind::Axeman, 9}, {Kind::FireWood, 3}};
    CraftingServiceBridge lab(inventory, Api);

    EXPECT_EQ(lab.GetRecipes().Value().size(), 2u);
    EXPECT_EQ(lab.GetCraftableAmount(HealSpell).Value(), 3);
    EXPECT_EQ(lab.GetCraftableAmount(FreezeSpell).Value(), 0); // its first level has no recipe
    EXPECT_EQ(Complaint(lab.GetCraftableAmount(RageSpell)),
              "Craftable spell does not exist for type RageSpell");
    EXPECT_EQ(Complaint(lab.GetRecipe(RageSpell)),
              "CraftingServiceBridge.GetRecipe a recipe for RageSpell does not exist");
    EXPECT_EQ(lab.GetAvailableMaterials().Value().size(), 2u);
    inventory.Items[0].Count = 1;
    inventory.Items[2].Count = 0;
    EXPECT_EQ(lab.GetCraftableAmount(HealSpell).Value(), 0);
    EXPECT_EQ(lab.GetAvailableMaterials(HealSpell).Value().size(), 1u);

    Api.Inventory.Craft.Put = [](const CraftItemArgs&) { return Answered(CraftingTransaction{"t"}); };
    lab.OnCraftingTransactionCompletedHandler.Subscribe(nullptr, [] { throw Error("broken screen"); });
    EXPECT_EQ(lab.Craft({HealSpell, 2}).Value()->CraftItemArgsUsed.ItemCount, 2);
}

} // namespace
} // namespace Palvo
