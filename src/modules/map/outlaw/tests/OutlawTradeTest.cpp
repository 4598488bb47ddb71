#include "api/records/inventory/Inventory.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "core/Container.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/map/MappingState.h"
#include "modules/map/outlaw/OutlawTradeViewModel.h"
#include "screens/army/Armory.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/base/PlayableRadius.h"
#include "stores/base/RadiusBooster.h"
#include "stores/map/IOutlawTradeService.h"
#include "stores/tests/FakeAds.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeOutposts.h"
#include "stores/tests/FakePlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

using Item = InventoryItemTypeEnum;

struct Outlaw : IOutlawTradeService {
    std::vector<Ref<OutlawShopItem>> Wares;
    Promise<Ref<OutlawPurchase>> Purchase;
    std::vector<int32_t> Counts;
    int Bonuses = 0;

    Promise<Ref<OutlawShopItem>> GetShopItem(ItemTypeEnum) override { return {}; }
    Promise<std::vector<Ref<OutlawShopItem>>> GetShopItems(uint32_t, uint32_t, int32_t,
                                                           const std::string&) override {
        return Promise<std::vector<Ref<OutlawShopItem>>>::Resolved(Wares);
    }
    Promise<Ref<OutlawPurchase>> OutlawTrade(int32_t, int32_t, int32_t, const std::string&,
                                             const OutlawShopItem&, int32_t count) override {
        Orders.Begin("");
        Counts.push_back(count);
        return Purchase.Finally(nullptr, [this] { Orders.End(""); });
    }
    Promise<Ref<AdInstance>> GetBonus(const std::string&) override {
        return ++Bonuses, Answered(AdInstance());
    }
    Promise<int32_t> GetTradeableAmount(ItemTypeEnum) override { return {}; }
};

struct Pockets : FakePlayerInventory {
    std::vector<InventoryItem> Items{{Item::CrystalHammer, 5}};
    Promise<> Checked = Promise<>::Resolved();
    Promise<std::vector<InventoryItem>> GetInventoryItems() override {
        return Checked.Then(nullptr, [this] { return Items; });
    }
    Promise<std::vector<Resource>> GetResourceItems() override {
        return Promise<std::vector<Resource>>::Resolved(
            std::vector<Resource>{{ResourceItemTypeEnum::Stone, 10}});
    }
    Promise<> Setup() override { // the server knows what the ad has brought
        Items = {{Item::CrystalHammer, 5}, {Item::HealSpell, 2}};
        return Promise<>::Resolved();
    }
};

struct OutlawTradeTest : StoreFixture {
    Outlaw Trader;
    Pockets Inventory;
    ArmyProviderBridge Troops{Api, Logout, Timers};
    SpellServiceBridge Spells{Inventory, Api};
    PlayableRadius Radius{Api, Timers};
    FakeOutposts Outposts;
    FakeAds Ads;
    FakeAlertIcons Alerts;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeScreenHost Map;
    Container Services;

    OutlawTradeTest() {
        const auto bind = [this]<class... T>(auto& instance) { Services.Bind<T...>().ToInstance(instance); };
        bind.operator()<IOutlawTradeService>(Trader);
        bind.operator()<IPlayerInventory>(Inventory);
        bind.operator()<IApiClientPlayer>(Api);
        bind.operator()<IArmyProvider>(Troops);
        bind.operator()<ISpellService>(Spells);
        bind.operator()<IPlayableRadius>(Radius);
        bind.operator()<IOutpostService>(Outposts);
        bind.operator()<IAdProvider, IAdLoadVerificationService>(Ads);
        bind.operator()<IAlertIconService>(Alerts);
        bind.operator()<ITextProvider>(Texts);
        bind.operator()<IDialogService>(Dialogs);
        bind.operator()<GameStateSignal>(Map.Modules);
        bind.operator()<Navigator>(Map.Navigator);
        BindTravel(Services);
        Services.BindEach<MappingStateSignal, Armory, ErrorNotices, TradeBonusViewModel::Needs, RadiusBooster,
                          TradeShopViewModel::Needs, PlayerInventoryEntryInfoPopupViewModel,
                          OutlawTradeViewModel>();
        Offer(ItemTypeEnum::HealSpell, 3, 2);
        Offer(ItemTypeEnum::FreezeSpell, 1, 6);
    }
    void Offer(ItemTypeEnum type, int32_t stone, uint32_t hammers) {
        const auto ware = std::make_shared<OutlawShopItem>();
        ware->ItemType = type;
        ware->ItemCount = 1;
        ware->ResourceCost = {{ResourceItemTypeEnum::Stone, stone}};
        ware->ItemCost = {{Item::CrystalHammer, hammers}};
        Trader.Wares.push_back(ware);
    }
};

TEST_F(OutlawTradeTest, TradesAsMuchAsThePlayerCanPayForAndOnce) {
    auto& shop = Services.Resolve<OutlawTradeViewModel>();
    shop.Setup(MapEntity());
    ASSERT_EQ(shop.Wares().Count(), 2u);
    EXPECT_EQ(shop.GetPlayerAvailableTradeIngredients().size(), 2);
    EXPECT_EQ(ViewFaults(shop), "");

    shop.Wares()[1].OnTradeButtonPressed(); // it takes a sixth hammer
    EXPECT_EQ(Dialogs.LastMessage, "Not enough ingredients to trade for this item!");
    auto& amount = *shop.GetAmount();
    EXPECT_FALSE(amount.GetIsActive());

    shop.Wares()[0].OnTradeButtonPressed();
    for (int press = 0; press < 4; ++press) amount.OnIncrementAmountButtonPressed();
    EXPECT_EQ(amount.GetAmountToTrade(), 2); // ten stones would do for three, five hammers for two
    EXPECT_EQ(Dialogs.LastMessage, "Not enough ingredients to craft more of this item!");
    amount.OnTradeButtonPressed();
    amount.OnTradeButtonPressed();
    EXPECT_EQ(Trader.Counts, std::vector{2});

    auto& bonus = *shop.GetBonus();
    Trader.Purchase.Resolve(std::make_shared<OutlawPurchase>(OutlawPurchase{Trader.Wares, "trade-1"}));
    EXPECT_FALSE(amount.GetIsActive());
    EXPECT_TRUE(bonus.GetIsAdPopupVisible());
    EXPECT_EQ(bonus.GetItemCount(), 2);
    bonus.OnAcceptWatchAdButtonPressed();
    EXPECT_FALSE(bonus.GetIsAdPopupVisible());
    EXPECT_EQ(Dialogs.LastMessage, "+2 HealSpell");
    bonus.OnAcceptWatchAdButtonPressed(); // it was for one trade
    EXPECT_EQ(Trader.Bonuses, 1);
}

TEST_F(OutlawTradeTest, WhoeverLeavesMeanwhileSeesNoAd) {
    auto& shop = Services.Resolve<OutlawTradeViewModel>();
    shop.Setup(MapEntity());
    shop.Wares()[0].OnTradeButtonPressed();
    shop.GetAmount()->OnTradeButtonPressed();
    Trader.Purchase.Resolve(std::make_shared<OutlawPurchase>(OutlawPurchase{Trader.Wares, "trade-1"}));
    Inventory.Checked = {};
    shop.GetBonus()->OnAcceptWatchAdButtonPressed();
    shop.OnClosed();
    Inventory.Checked.Resolve();
    EXPECT_EQ(Trader.Bonuses, 0);
}

TEST_F(OutlawTradeTest, ARefusalLeavesTheChoiceOpen) {
    auto& shop = Services.Resolve<OutlawTradeViewModel>();
    shop.Setup(MapEntity());
    shop.Wares()[0].OnTradeButtonPressed();
    auto& amount = *shop.GetAmount();
    amount.OnTradeButtonPressed();
    Trader.Purchase.Reject(ApiResponseException(ErrorTypeEnum::InvalidRequestException));
    EXPECT_TRUE(amount.GetIsActive());
    EXPECT_FALSE(amount.GetIsSending());
    EXPECT_FALSE(shop.GetBonus()->GetIsAdPopupVisible());
}

} // namespace
} // namespace Palvo
