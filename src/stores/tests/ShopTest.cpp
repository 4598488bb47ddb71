/*
 * Runs the shop's providers against a server played by lambdas, with a clock that moves only when
 * a test calls Pass. A test hands a record to Setup or lets the provider fetch it, then acts as
 * the player and settles the server's promises in the order it wants to examine. Much of it is
 * about answers that are lost, late or refused: what is shown before the answer, what is taken
 * back, and what is asked again. Purchases, offers and passes share one Timers and one Logout, so
 * a single signal or tick reaches them all.
 */
#include "foundation/contracts/ApiExceptions.h"
#include "stores/shop/AdLoadVerificationServiceBridge.h"
#include "stores/shop/AdStandIn.h"
#include "stores/shop/LootCrateItemProvider.h"
#include "stores/shop/ShopLootCrateServiceBridge.h"
#include "stores/shop/ShopProviderBridge.h"
#include "stores/shop/ShopSetupServiceBridge.h"
#include "stores/shop/SpecialOffersProviderBridge.h"
#include "stores/shop/SubscriptionProviderBridge.h"
#include "stores/tests/FakeInAppPurchases.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

using testing::ElementsAre;
using Bought = InAppPurchaseTypeEnum;
using Area = CallToActionTypeEnum;

Ref<ShopItem> Item(const std::string& id) {
    const auto item = std::make_shared<ShopItem>();
    item->ItemId = id;
    return item;
}

Ref<PurchasableItem> Offer(Bought type) {
    const auto offer = std::make_shared<PurchasableItem>();
    offer->InAppPurchaseType = type;
    // The purchase id takes the same number as the type, so offers of different types also differ
    // in their ids.
    offer->PurchaseId = PurchaseIdEnum(type);
    return offer;
}

// The providers keep to the declaration order: Purchases and Inventory come before the bridges
// that are built from them, and Everything comes last because it is built from the three bridges
// above it.
struct ShopTest : StoreFixture {
    FakeInAppPurchases Purchases;
    // Answers at once from Items, which a test can replace between two calls to simulate goods
    // that arrive.
    struct : FakePlayerInventory {
        std::vector<InventoryItem> Items;
        Promise<std::vector<Resource>> GetResourceItems() override {
            return Promise<std::vector<Resource>>::Resolved(std::vector<Resource>());
        }
        Promise<std::vector<InventoryItem>> GetInventoryItems() override {
            return Promise<std::vector<InventoryItem>>::Resolved(Items);
        }
        // Overriding one Setup hides the base's other overloads, which the using-declaration
        // brings back.
        Promise<> Setup() override { return Promise<>::Resolved(); }
        using FakePlayerInventory::Setup;
    } Inventory;
    ShopProviderBridge Shop{Api, Inventory, Timers, Logout};
    SpecialOffersProviderBridge Offers{Api, Purchases, Timers, Logout};
    SubscriptionProviderBridge Subscriptions{Api, Timers, Logout};
    ShopSetupServiceBridge Everything{{Api, Shop, Purchases, Offers, Subscriptions, Timers, Logout}};

    std::vector<Ref<SubscriptionItem>> PassUntil(DateTime end) {
        return {std::make_shared<SubscriptionItem>(
            SubscriptionItem{SubscriptionTypeEnum::BuilderPass, true, end})};
    }
    // Reads the answer at once, so it suits a provider that has been set up. Tests that expect a
    // waiting query call HasSubscription themselves.
    bool HasPass() { return Subscriptions.HasSubscription(SubscriptionTypeEnum::BuilderPass).Value(); }
};

TEST_F(ShopTest, AnnouncesTheDealsAndAnswersWhoHasWaited) {
    const auto deals = Shop.GetDailyDeals();
    std::string heard;
    Shop.OnShopItemUpdated.Subscribe(nullptr, [&](const Ref<ShopItem>& item) {
        heard += item->ItemId;
        // The exception of one subscriber call must not keep the items after it from being
        // announced, so "c" is still heard.
        if (item->ItemId == "b") throw Error("a faulty screen");
    });
    const auto record = std::make_shared<ShopRetrieve>();
    record->DailyDeals = {Item("a"), Item("b"), Item("c")};
    record->ShopResetsAt = In(60);
    // A reset time alone does not count as a setup: the deals keep waiting. The record that
    // follows brings its own time, which replaces this one.
    Shop.SetShopResetTime(In(5));
    EXPECT_TRUE(deals.IsPending());
    Shop.Setup(record);
    EXPECT_EQ(heard, "abc");
    EXPECT_EQ(deals.Value().size(), 3u);
    EXPECT_EQ(Shop.GetShopResetTime().Value(), In(60));
}

TEST_F(ShopTest, MarksAnItemAsBoughtUnlessTheServerRefuses) {
    const auto record = std::make_shared<ShopRetrieve>();
    record->DailyDeals = {Item("x")};
    // The id "x" occurs twice on purpose. Only the daily deal is marked as bought; the gold offer
    // with the same id stays as it was.
    record->GoldOffers = {Item("x")};
    record->WoodOffers = {Item("wood")};
    Shop.Setup(record);
    // Copies of a promise share one state, so rejecting this one later also rejects the one that
    // Put has handed out.
    const Promise<Ref<ShopItemPurchase>> refused;
    Api.Shop.Items.Put = [&](const std::string&) { return refused; };
    std::vector<bool> heard;
    Shop.OnShopItemUpdated.Subscribe(
        nullptr, [&](const Ref<ShopItem>& item) { heard.push_back(item->LastPurchasedAt.has_value()); });
    const auto purchase = Shop.Purchase("x");
    // The mark is set before the server has answered, with the client's own time.
    EXPECT_EQ(record->DailyDeals[0]->LastPurchasedAt, Time.Utc);
    EXPECT_FALSE(record->GoldOffers[0]->LastPurchasedAt);
    refused.Reject(Error("too poor"));
    EXPECT_EQ(Complaint(purchase), "too poor");
    // Each change is announced: first the purchase, then its withdrawal after the refusal.
    EXPECT_THAT(heard, ElementsAre(true, false));
    // An id that the record holds only among its wood offers is not accepted by Purchase.
    EXPECT_EQ(Complaint(Shop.Purchase("wood")), "No valid shop items with id \"wood\"");
}

TEST_F(ShopTest, TellsWhatACrateMayHold) {
    // Asks anew on each call. The provider reads the same record that the test goes on filling, so
    // each step below gets one check further without another Setup.
    const auto ask = [&] { return Shop.GetLootCrateTypeSettings(3, ItemTypeEnum::RareShopCrate); };
    const auto record = std::make_shared<ShopRetrieve>();
    Shop.Setup(record);
    EXPECT_EQ(Complaint(ask()), "No loot crate settings found!");
    record->LootCrateSettings = std::make_shared<LootCrateSettings>();
    EXPECT_EQ(Complaint(ask()), "No loot crate level settings found for great hall level 3!");
    // Indexing creates the entry for level 3 with no drop rates in it, which moves the complaint
    // from the level to the crate type.
    auto& rates = record->LootCrateSettings->LevelSettings[3].LootCrateDropRates;
    EXPECT_EQ(Complaint(ask()), "No loot crate type settings found for loot crate type RareShopCrate!");
    rates[ItemTypeEnum::RareShopCrate].CardLoots.resize(2);
    EXPECT_EQ(ask().Value().CardLoots.size(), 2u);
}

TEST_F(ShopTest, BuysThePickedChest) {
    ShopLootCrateServiceBridge chests(Shop);
    const auto record = std::make_shared<ShopRetrieve>();
    record->LootCrates = {Item("chest")};
    Shop.Setup(record);
    // The shop keeps reporting the chest as unsold. An empty crate therefore stays an error here,
    // whereas a sale on record would let the contents be worked out from the inventory.
    Api.Shop.Get = [&] {
        ShopRetrieve unsold;
        unsold.LootCrates = {Item("chest")};
        return Answered(unsold);
    };
    EXPECT_EQ(Complaint(chests.GetShopLootCrateItem()), "No set itemId!");
    // The crate has no type yet, which counts as no crate at all. Put returns this same object
    // each time, so setting its type below is enough to make the next purchase succeed.
    const auto crate = std::make_shared<GeneratedLootCrateItem>();
    Api.Shop.Items.Put = [&](const std::string&) { return Answered(ShopItemPurchase{crate}); };
    chests.SetShopLootCrateItemId("chest");
    EXPECT_EQ(Complaint(chests.GetShopLootCrateItem()), "GeneratedLootCrateItem returned as null!");
    crate->LootCrateType = ItemTypeEnum::EpicShopCrate;
    EXPECT_EQ(chests.GetShopLootCrateItem().Value(), crate);
}

TEST_F(ShopTest, KnowsWhatWasBoughtWhenNoAnswerComes) {
    ShopRetrieve now;
    // Builds fresh items for each request, so a mark that the client has set on an earlier item
    // does not look like a sale confirmed by the server.
    Api.Shop.Get = [&] {
        now.DailyDeals = {Item("deal")};
        now.LootCrates = {Item("chest")};
        return Answered(now);
    };
    Shop.Setup();
    int requests = 0;
    Promise<Ref<ShopItemPurchase>> lost;
    // The lambda reads the variable when it is called, and the promise stays pending until the
    // test rejects it. That keeps the first purchase under way while the second is tried.
    Api.Shop.Items.Put = [&](const std::string&) { return ++requests, lost; };
    const auto deal = Shop.Purchase("deal");
    EXPECT_TRUE(Shop.Purchase("deal").IsRejected()); // the player taps twice
    EXPECT_TRUE(Shop.GetDailyDeals().Value()[0]->LastPurchasedAt);
    // Status 0 stands for a request without any answer. The shop then still lists the deal as
    // unsold, so the error reaches the caller.
    lost.Reject(HTTPErrorException(0, "No answer"));
    EXPECT_EQ(Complaint(deal), "No answer");
    EXPECT_EQ(requests, 1);

    const auto blank = Answered(ShopItemPurchase{std::make_shared<GeneratedLootCrateItem>()});
    // Two ways of not learning the contents: the request fails, or it succeeds with a crate that
    // says nothing. Both must end with the same crate.
    for (const auto& answer : {lost, blank}) {
        // Moves the clock so that the sale of the second round is later than that of the first,
        // which the shop still reports until Put is called again.
        Pass(1);
        Inventory.Items = {{InventoryItemTypeEnum::FireWood, 2}};
        Api.Shop.Items.Put = [&](const std::string&) {
            // The server has carried out the purchase although its answer is of no use: the stock
            // grows and the shop reports a sale.
            Inventory.Items = {{InventoryItemTypeEnum::FireWood, 5}};
            // The time is captured by value and so stays that of the sale, however late the shop
            // is asked.
            Api.Shop.Get = [&, soldAt = Time.Utc] {
                now.LootCrates = {Item("chest")};
                now.LootCrates[0]->LastPurchasedAt = soldAt;
                return Answered(now);
            };
            return answer;
        };
        const auto crate = Shop.Purchase("chest").Value()->GeneratedLootCrateItem;
        // The contents are the difference between the two inventories: 5 FireWood after less 2
        // before gives one item with a count of 3.
        ASSERT_EQ(crate->Items.size(), 1u);
        EXPECT_EQ(crate->Items[0].Count, 3u);
    }
}

TEST_F(ShopTest, CelebratesNoPurchaseThatNeverArrived) {
    std::optional<DateTime> soldAt;
    bool isSilent = false;
    // The argument serves only to deduce T, so that one lambda can fail requests of different
    // types.
    const auto lost = []<class T>(Promise<T>) {
        return Promise<T>::Rejected(HTTPErrorException(0, "No way"));
    };
    Api.Shop.Get = [&] {
        ShopRetrieve now;
        now.GoldOffers = {Item("gold")};
        now.GoldOffers[0]->LastPurchasedAt = soldAt;
        return isSilent ? lost(Promise<Ref<ShopRetrieve>>()) : Answered(now);
    };
    Shop.Setup();
    Api.Shop.Items.Put = [&](const std::string&) {
        // The sale is stamped 0.3 seconds before the client's present, so a comparison of both
        // clocks needs some tolerance.
        soldAt = In(-0.3); // the server's clock is not the client's
        return Answered(ShopItemPurchase());
    };
    EXPECT_TRUE(Shop.Purchase("gold").IsResolved());
    Pass(5);
    Api.Shop.Items.Put = [&](const std::string&) { return lost(Promise<Ref<ShopItemPurchase>>()); };
    // The shop does report a sale, but one that is 5.3 seconds old by now. It belongs to the
    // purchase before and must not turn this failure into a success.
    EXPECT_EQ(Complaint(Shop.Purchase("gold")), "No way");

    // Nor one before which another was sold, of which the player heard much later.
    soldAt = Time.Utc;
    isSilent = true;
    // This time the check of the shop fails as well, so the client cannot learn about the sale
    // that has just been set.
    EXPECT_EQ(Complaint(Shop.Purchase("gold")), "No way");
    isSilent = false;
    // Ten short ticks instead of one leap give timers the chance to run in between, now that the
    // shop answers again.
    for (int i = 0; i < 10; ++i) Pass(1);
    // The sale is ten seconds old when this request starts, so it cannot be the result of it.
    EXPECT_EQ(Complaint(Shop.Purchase("gold")), "No way");
}

TEST_F(ShopTest, StartsWithHalfOfTheAnswersAndNeverLosesWhatItHas) {
    ShopRetrieve shop{.PurchasableItems = {Offer(Bought::BagOfRunes)}};
    shop.GoldOffers = {Item("gold")};
    SpecialOffersRetrieve offers;
    offers.SpecialOffers.Add(Bought::BundleOne, Offer(Bought::BundleOne));
    // The pass ends long after the 61 seconds that this test lets pass, so its end plays no part
    // here.
    offers.Subscriptions = PassUntil(In(10'000));
    bool hasShop = false, hasOffers = false;
    Api.Shop.Get = [&] {
        return hasShop ? Answered(shop) : Promise<Ref<ShopRetrieve>>::Rejected(Error("no"));
    };
    Api.Shop.SpecialOffers.Get = [&] {
        return hasOffers ? Answered(offers) : Promise<Ref<SpecialOffersRetrieve>>::Rejected(Error("no"));
    };
    // Only the failure of both requests fails the setup, and then queries go on waiting.
    EXPECT_EQ(Complaint(Everything.Setup()), "Special offer retrieve and shop retrieve failed");
    EXPECT_TRUE(Shop.GetGoldOffers().IsPending());

    hasOffers = true;
    EXPECT_TRUE(Everything.Setup().IsResolved());
    // The missing half counts as an empty shop that resets in 60 seconds, so queries are answered
    // and another attempt is due.
    EXPECT_TRUE(Shop.GetGoldOffers().Value().empty());
    EXPECT_EQ(Shop.GetShopResetTime().Value(), In(60));
    EXPECT_EQ(Purchases.Catalogue.size(), 1u);

    hasOffers = false;
    hasShop = true;
    // One second past the reset time the setup runs again. Now the shop answers and the offers
    // fail, so the offers and the pass must survive from the first round.
    Pass(61); // by itself
    EXPECT_EQ(Shop.GetGoldOffers().Value().size(), 1u);
    EXPECT_EQ(Offers.GetAllSpecialOffers().Value().size(), 1u);
    EXPECT_TRUE(HasPass());
    ASSERT_EQ(Purchases.Catalogue.size(), 2u);
    // The catalogue joins both halves, the special offer before the shop's item.
    EXPECT_EQ(Purchases.Catalogue[0]->InAppPurchaseType, Bought::BundleOne);
}

TEST_F(ShopTest, AnnouncesAnOfferOnce) {
    const auto record = std::make_shared<SpecialOffersRetrieve>();
    record->SpecialOffers.Add(Bought::BundleOne, Offer(Bought::BundleOne));
    // The second entry names an offer that the record does not contain, which is needed for the
    // last complaint below.
    record->NewOffers = {{Area::MapView, Bought::BundleOne}, {Area::BaseView, Bought::BundleTwo}};
    Offers.Setup(record);
    Api.Shop.SpecialOffers.Put = [](PurchaseIdEnum) { return Promise<>::Rejected(Error("offline")); };
    EXPECT_EQ(Offers.HasNewOfferInArea(Area::MapView).Value(), Bought::BundleOne);
    EXPECT_EQ(Complaint(Offers.UpdateSpecialOfferPopupShown(Area::MapView)), "offline");
    // The area counts as shown even though the server did not take the message, so the player does
    // not see the same popup twice.
    EXPECT_EQ(Offers.HasNewOfferInArea(Area::MapView).Value(), Bought::None);
    EXPECT_EQ(Complaint(Offers.UpdateSpecialOfferPopupShown(Area::MapView)),
              "No new special offer with CallToActionType \"MapView\"");
    EXPECT_EQ(Complaint(Offers.UpdateSpecialOfferPopupShown(Area::BaseView)),
              "No special offer with InAppPurchaseType \"BundleTwo\" which resulted from CallToActionType "
              "\"BaseView\"");
}

TEST_F(ShopTest, CountsAPurchaseUntilItFails) {
    EXPECT_EQ(Complaint(Offers.PurchaseSpecialOffer(Bought::BundleOne)),
              "No Special Offer found for InAppPurchaseType: \"BundleOne\"");
    const auto record = std::make_shared<SpecialOffersRetrieve>();
    record->SpecialOffers.Add(Bought::BundleOne, Offer(Bought::BundleOne));
    Offers.Setup(record);
    std::vector<uint32_t> counts;
    Offers.OnSpecialOfferUpdated.Subscribe(
        nullptr, [&](const Ref<PurchasableItem>& offer) { counts.push_back(offer->TotalPurchasedCount); });
    const auto purchase = Offers.PurchaseSpecialOffer(Bought::BundleOne);
    Purchases.Bought.Reject(Error("cancelled"));
    EXPECT_EQ(Complaint(purchase), "cancelled");
    // The count rises to 1 before the payment is settled and falls back to 0 when it fails;
    // subscribers hear both.
    EXPECT_THAT(counts, ElementsAre(1, 0));
}

TEST_F(ShopTest, AsksAgainWhenAPassHasRunOut) {
    SpecialOffersRetrieve answer{.Subscriptions = PassUntil(In(10))};
    int requests = 0;
    bool isOnline = true;
    Api.Shop.SpecialOffers.Get = [&] {
        ++requests;
        return isOnline ? Answered(answer) : Promise<Ref<SpecialOffersRetrieve>>::Rejected(Error("offline"));
    };
    int updates = 0;
    Subscriptions.OnSubscriptionUpdated.Subscribe(nullptr, [&] { ++updates; });
    Subscriptions.UpdateSubscriptions(answer.Subscriptions); // too early
    Subscriptions.Setup(answer.Subscriptions);
    Pass(10);
    // Ten seconds bring the clock exactly to the end of the pass, which does not yet lead to a
    // request.
    EXPECT_EQ(requests, 0);
    // The server is late, then away; neither makes the client ask without a pause.
    for (int second = 0; second < 50; ++second) Pass(1);
    EXPECT_EQ(requests, 2);
    // The server still sends the pass that has ended, and the client goes by the list it was given
    // rather than by its own clock.
    EXPECT_TRUE(HasPass());
    isOnline = false;
    for (int second = 0; second < 60; ++second) Pass(1);
    // Sixty failed seconds may add only a few requests to the two before, and a failure does not
    // take the pass away.
    EXPECT_LT(requests, 10);
    EXPECT_TRUE(HasPass());
    EXPECT_EQ(updates, 2);
    isOnline = true;
    answer.Subscriptions.clear();
    for (int second = 0; second < 60; ++second) Pass(1);
    // Only an answer without the pass ends it.
    EXPECT_FALSE(HasPass());
    EXPECT_EQ(updates, 3);
    const int before = requests;
    Pass(1000);
    // Without a pass there is no end to wait for, so even 1000 seconds cause no request.
    EXPECT_EQ(requests, before);
    // Unlike the call before Setup, this one takes effect.
    Subscriptions.UpdateSubscriptions(PassUntil(In(10)));
    EXPECT_TRUE(HasPass());
    EXPECT_EQ(updates, 4);
}

TEST_F(ShopTest, ForgetsThePlayerWhoSignsOut) {
    ShopRetrieve shop{.PurchasableItems = {Offer(Bought::BagOfRunes)}};
    shop.DailyDeals = {Item("deal")};
    SpecialOffersRetrieve offers;
    offers.SpecialOffers.Add(Bought::BundleOne, Offer(Bought::BundleOne));
    offers.Subscriptions = PassUntil(In(10));
    // The lambdas below return whatever these variables hold when they are called, so assigning a
    // new promise changes the server's next answer.
    Promise<Ref<ShopRetrieve>> shopAnswer = Answered(shop);
    Promise<Ref<SpecialOffersRetrieve>> offersAnswer = Answered(offers);
    int requests = 0;
    Api.Shop.Get = [&] { return ++requests, shopAnswer; };
    Api.Shop.SpecialOffers.Get = [&] { return ++requests, offersAnswer; };
    Everything.Setup();
    EXPECT_TRUE(HasPass());

    // From here on the requests stay open, so that the logout meets a joint setup and two single
    // ones on their way.
    shopAnswer = {};
    offersAnswer = {};
    Everything.Setup();
    Shop.Setup();
    Subscriptions.Setup();
    // Counts only what is asked after the logout.
    requests = 0;
    Logout.Fire();
    shopAnswer.Resolve(std::make_shared<ShopRetrieve>(shop)); // late
    offersAnswer.Resolve(std::make_shared<SpecialOffersRetrieve>(offers));
    Pass(100); // the pass would have ended
    EXPECT_EQ(requests, 0);
    // The late answers have not set anything up: queries wait again, while purchases are refused
    // at once instead of waiting.
    EXPECT_TRUE(Shop.GetDailyDeals().IsPending());
    EXPECT_TRUE(Offers.GetAllSpecialOffers().IsPending());
    EXPECT_TRUE(Subscriptions.HasSubscription(SubscriptionTypeEnum::BuilderPass).IsPending());
    EXPECT_TRUE(Shop.Purchase("deal").IsRejected());
    EXPECT_TRUE(Offers.PurchaseSpecialOffer(Bought::BundleOne).IsRejected());

    // The next player gets no shop yet: not that of the first.
    shopAnswer = Promise<Ref<ShopRetrieve>>::Rejected(Error("offline"));
    // The offers alone suffice for a setup, so the shop has to be empty rather than filled with
    // the first player's deals.
    offersAnswer = Answered(SpecialOffersRetrieve());
    Everything.Setup();
    EXPECT_TRUE(Shop.GetDailyDeals().Value().empty());
    EXPECT_TRUE(Purchases.Catalogue.empty());
    EXPECT_FALSE(HasPass());
}

TEST_F(ShopTest, HandsACrateOverOnce) {
    LootCrateItemProvider crates(Timers);
    const auto first = std::make_shared<GeneratedLootCrateItem>(),
               second = std::make_shared<GeneratedLootCrateItem>();
    crates.SetLootCrateItem(first); // which nobody opens
    // Starting on another crate drops the one that was left over, so the queries below do not
    // receive it.
    crates.SetLootCrateBuildingType(TileEntityTypeEnum::RareLootCrate);
    const auto left = crates.GetLootCrateItem();
    // The later query takes the place of the earlier one, which then stays pending for good.
    const auto opened = crates.GetLootCrateItem();
    EXPECT_TRUE(opened.IsPending());
    crates.CancelLootCrateItem(std::make_exception_ptr(Error("offline")));
    // The crate set after the cancellation wins, since both happen before the next tick.
    crates.SetLootCrateItem(second);
    Pass(0.1f);
    EXPECT_TRUE(left.IsPending());
    EXPECT_EQ(opened.Value(), second);
    crates.CancelLootCrateItem(std::make_exception_ptr(Error("offline")));
    // A cancellation is kept for a query that comes after it, but it is handed over only once: the
    // query after this one waits again.
    const auto refused = crates.GetLootCrateItem();
    Pass(0.1f);
    EXPECT_EQ(Complaint(refused), "offline");
    EXPECT_TRUE(crates.GetLootCrateItem().IsPending());
}

TEST_F(ShopTest, WaitsForAnAd) {
    // Only Ready and Questions matter here; the other methods fill the interface with promises
    // that stay pending.
    struct Ads : IAdProvider {
        Promise<bool> Ready = Promise<bool>::Resolved(false);
        int Questions = 0;
        Promise<bool> HasAdReady() override { return ++Questions, Ready; }
        Promise<> ShowAd(const std::string&, const PlayerPlace&) override { return {}; }
        Promise<AdBonusTypeStats> GetAdBonusTypeStats(AdTypeEnum) override { return {}; }
        Promise<> Setup() override { return {}; }
        void Setup(const OrderedMap<AdTypeEnum, AdBonusTypeStats>&) override {}
        Promise<Ref<AdInstance>> GetAdBoost(AdTypeEnum) override { return {}; }
    } ads;
    AdLoadVerificationServiceBridge verification(ads, Timers);
    const auto none = verification.VerifyAdReady(15);
    // A second verification is refused while one is running.
    EXPECT_TRUE(verification.VerifyAdReady(15).IsRejected());
    for (int second = 0; second < 14; ++second) Pass(1);
    EXPECT_TRUE(none.IsPending());
    // One question at the start and one for each of the 14 seconds make 15, so the refused call
    // has asked nothing.
    EXPECT_EQ(ads.Questions, 15);
    // A failed question counts as no ad: the verification ends with false, not with the error.
    ads.Ready = Promise<bool>::Rejected(Error("the network is down"));
    Pass(1);
    Pass(1);
    EXPECT_FALSE(none.Value());
    ads.Ready = Promise<bool>::Resolved(true);
    EXPECT_TRUE(verification.VerifyAdReady(15).Value());
    // Had the finished verification left its deadline behind, it would strike one second into the
    // next and end it early.
    Pass(14);
    ads.Ready = Promise<bool>::Resolved(false);
    const auto next = verification.VerifyAdReady(15);
    for (int second = 0; second < 14; ++second) Pass(1);
    EXPECT_TRUE(next.IsPending()) << "it has its own fifteen seconds";
}

} // namespace
} // namespace Palvo
