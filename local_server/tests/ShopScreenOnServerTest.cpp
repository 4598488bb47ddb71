#include "player/Rewards.h"
#include "shop/Shop.h"
#include "tests/ClientOnServer.h"

#include "api/records/events/Achievements.h"
#include "core/Base64.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTutorial.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/shop/BuilderPassInfoViewModel.h"
#include "screens/shop/InAppPurchaseShopViewModel.h"
#include "screens/shop/InstallShop.h"
#include "screens/shop/ShopRecords.h"
#include "stores/base/ISkinProvider.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/AdBonuses.h"
#include "stores/shop/ILootCrateItemProvider.h"
#include "stores/shop/IShopProvider.h"
#include "stores/shop/IShopSetupService.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/ErrorNotices.h"
#include "ui/services/TickableCountLerpController.h"

namespace LocalServer {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Each is watched to its end, or left.
struct FakeAds final : AdBonuses {
    bool IsReady = true, IsWatched = true;
    std::function<void(const std::string& ad)> TellServer;

    FakeAds(IApiClientPlayer& api, PromiseTimerRunner& timers) : AdBonuses(api, timers) {}
    Promise<bool> HasAdReady() override { return Promise<bool>::Resolved(IsReady); }
    Promise<> ShowAd(const std::string& ad, const PlayerPlace&) override {
        if (!IsWatched) return Promise<>::Rejected(AdNotWatchedException());
        TellServer(ad);
        return Promise<>::Resolved();
    }
};

struct ShopFakes {
    FakeTutorial Tutorial;

    void Install(Container& services) {
        services.Bind<ITutorialService>().ToInstance(Tutorial);
        services.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>();
        services.Bind<IAdProvider, FakeAds>().To<FakeAds>();
        services.Bind<ICountLerpController>().To<TickableCountLerpController>();
        services.BindEach<Navigator, ErrorNotices, ResourceBarsPopupSubViewModel, ResourceBarsViewModel>();
        InstallShop(services);
    }
};

// The shop as the player taps it.
struct ShopScreenOnServerTest : ShopFakes, ClientOnServer {
    InAppPurchaseShopViewModel& Shop = Services.Resolve<InAppPurchaseShopViewModel>();
    InAppPurchaseShopPopupSpecialOfferViewModel& Popup = *Shop.GetPopupSpecialOfferViewModel();
    FakeAds& Ads = Services.Resolve<FakeAds>();

    ShopScreenOnServerTest() : ClientOnServer([this](Container& services) { Install(services); }) {
        Ads.TellServer = [this](const std::string& ad) {
            AdCallbackProto callback;
            callback.PlayerId = Player.Id;
            callback.AdInstanceId = ad;
            Routes.Answer({"GET",
                           "api/ad/tapdaq/instance",
                           {{"payload", ToBase64(Serializer::Serialize(callback))}},
                           {},
                           {},
                           {}});
        };
        Give(Player, ItemTypeEnum::Rune, 500);
        Open();
        News.clear();
        Dialogs.Count = 0;
    }
    void Open() {
        Services.Resolve<IPlayerInventory>().Setup();
        Shop.OnOpened();
        Pass(1);
    }
    void Decide(bool isYes) { Dialogs.Decided = Promise<bool>::Resolved(isYes); }
    u32 Count(ItemTypeEnum type) { return ItemOf(Player, type).Count; }
};

TEST_F(ShopScreenOnServerTest, SellsRunesForMoney) {
    InAppPurchaseEntryViewModel& pack = Shop.ShopEntries()[0];
    EXPECT_EQ(Shop.ShopEntries().Count(), 6u);
    EXPECT_EQ(pack.GetTitle(), "Handful of Runes");
    EXPECT_EQ(pack.GetCostText(), "$0.99");
    EXPECT_EQ(pack.GetAmount(), 100);

    for (int tap = 0; tap < 2; ++tap) pack.OnPurchaseButtonClicked();
    Shop.ShopEntries()[1].OnPurchaseButtonClicked();
    EXPECT_TRUE(Shop.GetValidatingSubViewModel()->GetIsActive());
    Dialogs.Decided.Resolve(true);
    Pass(3);
    EXPECT_THAT(News, ElementsAre(HasSubstr("pays for realms.1"), HasSubstr("gets realms.1")));
    EXPECT_TRUE(Shop.GetValidatingSubViewModel()->GetIsAllowedToPurchaseRune());
    EXPECT_FALSE(Shop.GetValidatingSubViewModel()->GetIsActive());

    Decide(false);
    pack.OnPurchaseButtonClicked();
    Pass(1);
    EXPECT_EQ(Dialogs.LastTitle, "Handful of Runes"); // nothing more is said
    Decide(true);
    Line = Connection::LosesRequests;
    pack.OnPurchaseButtonClicked();
    Pass(20);
    EXPECT_EQ(Dialogs.LastTitle, "Purchase Failed.");
    EXPECT_TRUE(Shop.GetValidatingSubViewModel()->GetIsAllowedToPurchaseRune());
}

TEST_F(ShopScreenOnServerTest, KeepsAnOfferUntilItIsBought) {
    const auto offer = [this]() -> ShopSpecialOfferEntryViewModel& {
        return static_cast<ShopSpecialOfferEntryViewModel&>(*Shop.SpecialOfferEntries().Rows().at(0));
    };
    offer().OnPurchaseButtonClicked();
    EXPECT_EQ(Popup.GetCostText(), "$9.99");
    EXPECT_EQ(Popup.OfferEntries().Count(), 5u);
    Dialogs.Decided = {};
    for (int tap = 0; tap < 2; ++tap) Popup.OnPurchaseButtonPressed();
    EXPECT_EQ(Shop.SpecialOfferEntries().Count(), 0);
    Dialogs.Decided.Resolve(false);
    Pass(1);
    EXPECT_EQ(Shop.SpecialOfferEntries().Count(), 1);

    Decide(true); // also to the question whether to put the skin on
    offer().OnPurchaseButtonClicked();
    Popup.OnPurchaseButtonPressed();
    Pass(5);
    EXPECT_EQ(Shop.SpecialOfferEntries().Count(), 0);
    EXPECT_EQ(Dialogs.LastMessage, "Does your base put it on now?");
    EXPECT_THAT(News, ElementsAre(HasSubstr("pays for"), HasSubstr("gets")));
    EXPECT_EQ(Services.Resolve<ISkinProvider>().GetCurrentAppliedSkin().Value(), BuildingSkinEnum::Himalayan);
}

TEST_F(ShopScreenOnServerTest, GivesDealsAwayOnce) {
    const auto take = [this](size_t deal) {
        Shop.DailyDealEntries()[deal].OnPurchaseClicked();
        Pass(1);
        for (int tap = 0; tap < 2; ++tap) Popup.OnPurchaseButtonPressed();
        Pass(2);
        return Shop.DailyDealEntries()[deal].GetIsBought();
    };
    int thanks = 0;
    QObject::connect(Shop.GetValidatingSubViewModel(), &InAppPurchaseValidatingSubViewModel::triggerThanks,
                     [&thanks] { ++thanks; });
    const i32 runes = AmountOf(Player, ItemTypeEnum::Rune);
    const u32 speedUps = Count(ItemTypeEnum::SpeedupTimerUncommon);
    EXPECT_TRUE(take(0));
    EXPECT_EQ(Count(ItemTypeEnum::SpeedupTimerUncommon), speedUps + 2);

    auto& objectives = Services.Resolve<IAchievementsProvider>();
    ControlRewards(Game, Player, {{"goal", "ShopDeals1"}}, Time.Utc);
    objectives.Setup();
    const u32 spells = Count(ItemTypeEnum::FreezeSpell);
    Ads.IsReady = false;
    Shop.DailyDealEntries()[1].OnPurchaseClicked();
    Pass(16);
    EXPECT_TRUE(Popup.GetAdNotFound());
    Popup.OnCloseButtonPressed();
    Ads.IsReady = true;
    Ads.IsWatched = false;
    EXPECT_FALSE(take(1));
    EXPECT_EQ(Count(ItemTypeEnum::FreezeSpell), spells);
    Ads.IsWatched = true;
    const auto tell = std::exchange(Ads.TellServer, [](const std::string&) {}); // it hears of it too late
    EXPECT_FALSE(take(1));
    EXPECT_EQ(thanks, 1);
    Ads.TellServer = tell;
    EXPECT_TRUE(take(1));
    EXPECT_EQ(thanks, 2);
    EXPECT_EQ(Count(ItemTypeEnum::FreezeSpell), spells + 2);
    EXPECT_TRUE(objectives.GetAchievement(AchievementTypeEnum::ShopDeals1).Value()->IsCompleted());
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes);

    EXPECT_TRUE(take(2));
    EXPECT_TRUE(take(2));
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes - 8);
}

TEST_F(ShopScreenOnServerTest, SellsNothingAtThePricesOfBefore) {
    ControlShop(Player, {{"deals", "5"}}, Time.Utc);
    Services.Resolve<IShopSetupService>().Setup();
    Open();
    const int before = Shop.DailyDealEntries()[0].GetItemType();
    Shop.DailyDealEntries()[2].OnPurchaseClicked();
    EXPECT_TRUE(Popup.GetIsActive());
    Time.Advance(6); // the shop has not noticed yet
    Popup.OnPurchaseButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Daily Deal is expired!");
    Pass(2);
    EXPECT_FALSE(Popup.GetIsActive());
    EXPECT_NE(Shop.DailyDealEntries()[0].GetItemType(), before);
    EXPECT_GT(Shop.GetSecondsLeft(), 3600);
    EXPECT_THAT(News, IsEmpty());
}

TEST_F(ShopScreenOnServerTest, OpensADealAtOnceAlsoWhileItAsksForPrices) {
    Services.Resolve<IShopProvider>().Setup();
    Shop.DailyDealEntries()[2].OnPurchaseClicked();
    EXPECT_TRUE(Popup.GetIsActive());
    Popup.OnCloseButtonPressed();
    Pass(1);
    EXPECT_FALSE(Popup.GetIsActive()) << "it would cover what the player has opened since";
}

TEST_F(ShopScreenOnServerTest, ShowsTheOddsOfAChestAndKeepsThem) {
    ShopChestEntryViewModel& chest = Shop.ShopChestEntries()[1];
    chest.OnInfoClicked();
    const auto& odds = *Shop.GetPopupRollRatesViewModel();
    EXPECT_TRUE(odds.GetIsActive());
    ASSERT_EQ(Shop.GetPopupRollRatesViewModel()->ChanceEntries().Count(), 7u);
    const ChanceEntryViewModel& gold = Shop.GetPopupRollRatesViewModel()->ChanceEntries()[0];
    const int least = gold.RangeText.section('-', 0, 0).toInt(),
              most = gold.RangeText.section('-', 1).toInt();
    EXPECT_GT(least, 0);

    const i32 runes = AmountOf(Player, ItemTypeEnum::Rune);
    chest.OnPurchaseClicked();
    for (int tap = 0; tap < 2; ++tap) Shop.GetShopChestPopupViewModel()->OnPurchaseButtonClicked();
    Pass(2);
    const auto handedOver = Services.Resolve<ILootCrateItemProvider>().GetLootCrateItem();
    Pass(1);
    ASSERT_TRUE(handedOver.IsResolved()) << Dialogs.LastMessage;
    const Ref<GeneratedLootCrateItem> crate = handedOver.Value();
    ASSERT_EQ(crate->Resources.size(), 3u);
    EXPECT_GE(crate->Resources[0].ResourceValue, least);
    EXPECT_LE(crate->Resources[0].ResourceValue, most);
    EXPECT_FALSE(crate->Items.empty());
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes - 60);
}

TEST_F(ShopScreenOnServerTest, SellsABuilderForAWhile) {
    const auto pass = [this]() -> ShopBuilderHutSpecialOfferEntryViewModel& {
        return *Shop.GetShopBuilderHutSpecialOfferEntry();
    };
    EXPECT_EQ(pass().GetCostText(), "$4.99");
    EXPECT_EQ(pass().GetRuneRewardAmount(), 10);
    Decide(true);
    for (int tap = 0; tap < 2; ++tap) pass().OnPurchaseButtonClicked();
    Pass(3);
    EXPECT_THAT(News, ElementsAre(HasSubstr("pays for"), HasSubstr("gets")));
    EXPECT_TRUE(pass().GetIsOwned());
    const i32 runes = AmountOf(Player, ItemTypeEnum::Rune);
    for (int tap = 0; tap < 2; ++tap) pass().OnCollectButtonClicked();
    Pass(1);
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), runes + 10);
    EXPECT_GT(pass().GetSecondsLeft(), 3600);

    ControlShop(Player, {{"pass", "5"}}, Time.Utc);
    Services.Resolve<ISubscriptionProvider>().Setup();
    Pass(7);
    EXPECT_FALSE(pass().GetIsOwned());
    EXPECT_EQ(pass().GetCostText(), "$4.99");
}

TEST_F(ShopScreenOnServerTest, SellsABundleOfThree) {
    auto& bundle = Services.Resolve<BuildABundlePopupViewModel>();
    bundle.OnOpened();
    const u32 archers = Count(ItemTypeEnum::Archer);
    for (int i = 0; i < 2; ++i) bundle.BundleItemCards()[0].OnClicked();
    bundle.OnConfirmButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "You need to select three items to make this purchase.");
    bundle.SelectedItems()[0].OnClicked();
    EXPECT_EQ(bundle.GetNextBundleItemIndex(), 1);
    for (int i = 0; i < 2; ++i) bundle.BundleItemCards()[0].OnClicked();
    bundle.BundleItemCards()[1].OnClicked();
    EXPECT_THAT(Dialogs.LastMessage, HasSubstr("only select up to 3"));
    bundle.OnConfirmButtonPressed();
    EXPECT_TRUE(bundle.GetIsConfirming());

    Decide(false);
    bundle.OnPurchaseButtonPressed();
    Pass(1);
    EXPECT_EQ(bundle.GetNextBundleItemIndex(), 4); // the choice is still there
    Decide(true);
    for (int tap = 0; tap < 2; ++tap) bundle.OnPurchaseButtonPressed();
    Pass(3);
    EXPECT_EQ(Count(ItemTypeEnum::Archer), archers + 30);
    EXPECT_FALSE(bundle.GetIsConfirming());
}

TEST(ShopRecords, LeaveOutWhatCannotBeSold) {
    PurchasableItem good;
    good.MaxPurchasesAllowed = 1;
    good.PurchasedResources = {{ResourceItemTypeEnum::Rune, 5}};
    const std::pair<const char*, std::function<void(PurchasableItem&)>> cases[] = {
        {"nothing in it", [](PurchasableItem& offer) { offer.PurchasedResources.clear(); }},
        {"none of it", [](PurchasableItem& offer) { offer.PurchasedResources[0].ResourceValue = 0; }},
        {"sold out", [](PurchasableItem& offer) { offer.TotalPurchasedCount = 1; }},
        {"over before it begins", [](PurchasableItem& offer) {
             offer.StartAt = DateTime(3000, 1, 2);
             offer.EndAt = DateTime(3000, 1, 1);
         }}};
    EXPECT_TRUE(IsOnSale(good));
    for (const auto& [name, spoil] : cases) {
        PurchasableItem offer = good;
        spoil(offer);
        EXPECT_FALSE(IsOnSale(offer)) << name;
    }
}

TEST_F(ShopScreenOnServerTest, HasViews) {
    ControlShop(Player, {{"extra", "3"}}, Time.Utc);
    Services.Resolve<IShopSetupService>().Setup();
    Open();
    EXPECT_EQ(ViewFaults(Shop), "");
    EXPECT_EQ(ViewFaults(Popup), "");
    EXPECT_EQ(ViewFaults(*Shop.GetShopChestPopupViewModel()), "");
    EXPECT_EQ(ViewFaults(*Shop.GetPopupRollRatesViewModel()), "");
    EXPECT_EQ(ViewFaults(*Shop.GetValidatingSubViewModel()), "");
    EXPECT_EQ(ViewFaults(Services.Resolve<BuildABundlePopupViewModel>()), "");
    EXPECT_EQ(ViewFaults(Services.Resolve<BuilderPassInfoViewModel>()), "");
}

} // namespace
} // namespace LocalServer
