#include "shop/Shop.h"
#include "tests/ClientOnServer.h"

#include "api/records/Conversions.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "api/records/shop/Shop.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IShopProvider.h"
#include "stores/shop/IShopSetupService.h"
#include "stores/shop/ISpecialOffersProvider.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "stores/shop/InAppPurchaseProvider.h"
#include "stores/shop/ShopSignals.h"

namespace LocalServer {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;
using Offer = InAppPurchaseTypeEnum;

struct ShopOnServerTest : ClientOnServer {
    IInAppPurchaseProvider& Store = Services.Resolve<IInAppPurchaseProvider>();

    ShopOnServerTest() {
        Texts.Texts = {{"Shop.PurchaseIsLate.Title", "Thank you"}, {"Shop.PurchaseIsLate.Body", "Later"}};
        Dialogs.Decided.Resolve(true);
    }
    int32_t Runes() {
        const auto runes = Services.Resolve<IPlayerInventory>().GetResourceItem(ResourceItemTypeEnum::Rune);
        Pass(1);
        return runes.Value().ResourceValue;
    }
    std::string Buy(Offer offer) {
        const Promise<> purchase = Store.Purchase(offer);
        Pass(30);
        return purchase.IsResolved() ? "bought" : purchase.IsRejected() ? "failed" : "pending";
    }
};

const auto Payment = StartsWith("Payment: Hollow Hill"), Grant = StartsWith("Grant: Hollow Hill");

TEST_F(ShopOnServerTest, SellsRunesForMoney) {
    const ProductInfo product = Store.GetProduct(Offer::HandfulOfRunes).Value();
    EXPECT_EQ(product.LocalizedPriceString, "$0.99");
    EXPECT_EQ(product.PurchasableItem->PurchasedResources[0].ResourceValue, 100);
    EXPECT_TRUE(Store.GetProduct(Offer::BundleNine).IsRejected());

    const int32_t runes = Runes();
    EXPECT_EQ(Buy(Offer::HandfulOfRunes), "bought");
    EXPECT_EQ(Dialogs.LastTitle, "Handful of Runes");
    EXPECT_EQ(Runes(), runes + 100);
    EXPECT_THAT(News, ElementsAre(Payment, Grant));

    News.clear();
    Dialogs.Decided = Promise<bool>::Resolved(false);
    EXPECT_EQ(Buy(Offer::HandfulOfRunes), "failed");
    EXPECT_THAT(News, IsEmpty());
}

TEST_F(ShopOnServerTest, TakesTheMoneyOnceWhenTheConnectionBreaks) {
    const int32_t runes = Runes();
    Line = Connection::LosesRequests;
    EXPECT_EQ(Buy(Offer::HandfulOfRunes), "failed"); // nobody has been asked
    int32_t packs = 0;
    for (const Connection cut : {Connection::LosesRequests, Connection::LosesAnswers}) {
        Line = Connection::Works;
        Dialogs.Decided = {};
        const Promise<> purchase = Store.Purchase(Offer::HandfulOfRunes);
        Line = cut;
        Dialogs.Decided.Resolve(true);
        Pass(30);
        EXPECT_TRUE(purchase.IsResolved());
        EXPECT_EQ(Dialogs.LastMessage, "Later");
        EXPECT_EQ(Buy(Offer::HandfulOfRunes), "bought"); // which is still the first one
        Line = Connection::Works;
        Pass(31);
        EXPECT_EQ(Runes(), runes + 100 * ++packs);
        Store.Setup();
        Pass(30);
        EXPECT_THAT(News, ElementsAre(Payment, Grant));
        News.clear();
    }
}

TEST_F(ShopOnServerTest, GetsAlongWithAStrangeStore) {
    const auto products = Services.Create<InAppPurchaseProvider>();
    Transport.Respond = [](const HttpRequest&) {
        return HttpResponse{.Status = 200, .Body = R"([{"Id": "realms.1", "Price": "cheap"},
                                                       {"Id": "realms.2", "Price": "4.99"}])"};
    };
    PurchasableItemsCollection catalogue;
    for (const PurchasableItemProto& item : PurchasableItems(Game, Player))
        catalogue.push_back(To<Ref<PurchasableItem>>(item));
    products->Setup(catalogue);
    EXPECT_TRUE(products->GetProduct(Offer::HandfulOfRunes).IsRejected());
    EXPECT_EQ(products->GetProduct(Offer::BagOfRunes).Value().LocalizedPrice, "4.99");

    Transport.Respond = nullptr; // it does not answer at all
    const Promise<> setup = products->Setup();
    Pass(9);
    EXPECT_TRUE(setup.IsPending());
    Pass(2);
    EXPECT_TRUE(setup.IsRejected());
    products->Purchase(Offer::BagOfRunes);
    EXPECT_TRUE(products->Purchase(Offer::BagOfRunes).IsRejected()); // one at a time
}

TEST_F(ShopOnServerTest, ChecksWhatIsBought) {
    auto& offers = Services.Resolve<ISpecialOffersProvider>();
    const auto fire = [&](const std::vector<ItemTypeEnum>& items) {
        Services.Resolve<SelectPurchasableItemsSignal>().Fire(items);
    };
    EXPECT_EQ(Buy(Offer::BundleTwelve), "failed");
    fire({ItemTypeEnum::Archer, ItemTypeEnum::Archer, ItemTypeEnum::Dragon});
    EXPECT_EQ(Buy(Offer::BundleTwelve), "failed");
    const u32 archers = ItemOf(Player, ItemTypeEnum::Archer).Count;
    fire({ItemTypeEnum::Archer, ItemTypeEnum::Archer, ItemTypeEnum::HealSpell});
    EXPECT_EQ(Buy(Offer::BundleTwelve), "bought");
    EXPECT_EQ(ItemOf(Player, ItemTypeEnum::Archer).Count, archers + 20);
    EXPECT_EQ(Buy(Offer::BundleTwelve), "failed"); // the choice was for one purchase

    const Promise<> winter = offers.PurchaseSpecialOffer(Offer::BundleOne);
    Pass(2);
    EXPECT_TRUE(winter.IsResolved());
    EXPECT_EQ(Player.Crates.Count(), 1u);                                                    // in the inbox
    EXPECT_TRUE(offers.GetSpecialOfferFromInAppPurchaseType(Offer::BundleOne).IsRejected()); // once only
    EXPECT_EQ(Buy(Offer::BundleOne), "failed");
}

TEST_F(ShopOnServerTest, HasAPriceForWhatAPurchaseUnlocks) {
    ControlShop(Player, {{"offers", "-1"}}, Time.Utc);
    Services.Resolve<IShopSetupService>().Setup();
    Pass(2);
    EXPECT_TRUE(Store.GetProduct(Offer::BundleOne).IsRejected());
    ControlShop(Player, {{"offers", "3600"}}, Time.Utc);
    EXPECT_EQ(Buy(Offer::HandfulOfRunes), "bought");
    EXPECT_EQ(Store.GetProduct(Offer::BundleOne).Value().LocalizedPriceString, "$9.99");
}

TEST_F(ShopOnServerTest, SellsASecondBuilderForAWhile) {
    auto& passes = Services.Resolve<ISubscriptionProvider>();
    const auto hasPass = [&] { return passes.HasSubscription(SubscriptionTypeEnum::BuilderPass).Value(); };
    int updates = 0;
    passes.OnSubscriptionUpdated.Subscribe(nullptr, [&] { ++updates; });
    EXPECT_EQ(FreeBuilders(Player, Time.Utc), 1u);
    EXPECT_EQ(Buy(Offer::SubscriptionBuilder), "bought");
    EXPECT_TRUE(hasPass());
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(FreeBuilders(Player, Time.Utc), 2u);

    ControlShop(Player, {{"pass", "10"}}, Time.Utc);
    passes.Setup();
    Pass(9);
    EXPECT_TRUE(hasPass());
    Pass(2);
    EXPECT_FALSE(hasPass());
    EXPECT_EQ(updates, 2);
    EXPECT_EQ(FreeBuilders(Player, Time.Utc), 1u);
}

TEST_F(ShopOnServerTest, SellsThingsForRunes) {
    auto& shop = Services.Resolve<IShopProvider>();
    const int32_t runes = Runes();
    const auto crate = shop.Purchase("430");
    EXPECT_EQ(crate.Value()->GeneratedLootCrateItem->LootCrateType, ItemTypeEnum::RareShopCrate);
    const Ref<ShopItem> deal = shop.GetDailyDeals().Value()[2]; // after two gifts
    EXPECT_TRUE(shop.Purchase(deal->ItemId).IsResolved());
    EXPECT_TRUE(shop.Purchase(deal->ItemId).IsRejected());
    EXPECT_EQ(Runes(), runes - 33);
    Give(Player, ItemTypeEnum::Gold, INT32_MAX);
    const int32_t gold = AmountOf(Player, ItemTypeEnum::Gold);
    EXPECT_TRUE(shop.Purchase("323").IsResolved());
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold + 12'000); // on top of the room
    ControlShop(Player, {{"deals", "0"}}, Time.Utc);
    shop.Setup();
    EXPECT_NE(shop.GetDailyDeals().Value()[2]->ItemId, deal->ItemId);
}

} // namespace
} // namespace LocalServer
