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

// An exchange gives the player something, or nothing, before the connection breaks.
TEST_F(ExchangeTest, TradesWhoseAnswerWasLostAreLookedFor) {
    FakeBelongings belongings;
    using Kind = ResourceItemTypeEnum;
    for (const Kind type : {Kind::Token, Kind::Gold}) belongings.Resources[type] = {type, 10};
    belongings.Items = {{InventoryItemTypeEnum::HealSpell, 1}};
    const HTTPErrorException lost(0, "no answer");
    int given = 0;
    Api.Inventory.Exchange.Put = [&](const auto&) {
        belongings.Resources[Kind::Token].ResourceValue += given;
        return Promise<Ref<EagleTempleExchangeTransaction>>::Rejected(lost);
    };
    Api.Inventory.ResourceExchange.Put = [&](auto...) {
        belongings.Resources[Kind::Gold].ResourceValue += given;
        return Promise<Ref<TradeTransaction>>::Rejected(lost);
    };
    Api.Inventory.Craft.Put = [&](const auto&) {
        belongings.Items[0].Count += uint32_t(given);
        return Promise<Ref<CraftingTransaction>>::Rejected(lost);
    };
    EagleTempleServiceBridge temple(Api, belongings, Timers);
    TradingServiceBridge hut(Api, belongings);
    CraftingServiceBridge lab(belongings, Api);
    for (given = 5; given >= 0; given -= 5) {
        const char* end = given ? "resolved" : "no answer";
        EXPECT_EQ(Complaint(temple.Exchange({{Axeman, 1}})), end);
        EXPECT_EQ(Complaint(hut.Trade(Wood, 5, Gold)), end);
        EXPECT_EQ(Complaint(lab.Craft({HealSpell, 5})), end);
    }
    // There is no room for what was bought.
    Api.Inventory.ResourceExchange.Put = [&](auto...) {
        belongings.Resources[Kind::Token].ResourceValue -= 1;
        return Promise<Ref<TradeTransaction>>::Rejected(lost);
    };
    EXPECT_EQ(Complaint(hut.Trade(Token, 5, Gold)), "resolved");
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
    struct : FakeBelongings {
        Ref<InventoryItemStats> Stats = std::make_shared<InventoryItemStats>();
        Promise<Ref<InventoryItemStats>> GetInventoryItemStats(InventoryItemTypeEnum) override {
            return Promise<Ref<InventoryItemStats>>::Resolved(Stats);
        }
    } inventory;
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
