#pragma once

#include "api/records/shop/Shop.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/inventory/Gains.h"
#include "stores/shop/IShopProvider.h"

namespace Palvo {

class IPlayerInventory;
struct IApiClientPlayer;

class ShopProviderBridge final : public IShopProvider, private Store {
public:
    ShopProviderBridge(IApiClientPlayer& api, IPlayerInventory& playerInventory, PromiseTimerRunner& timers,
                       LogoutSignal& logoutSignal);

    Promise<DateTime> GetShopResetTime() override;
    void SetShopResetTime(DateTime newResetTime) override;
    Promise<ShopItems> GetDailyDeals() override { return Ask(&ShopRetrieve::DailyDeals); }
    Promise<ShopItems> GetLootCrates() override { return Ask(&ShopRetrieve::LootCrates); }
    Promise<ShopItems> GetSpeedUpPacks() override { return Ask(&ShopRetrieve::SpeedUpPacks); }
    Promise<ShopItems> GetGoldOffers() override { return Ask(&ShopRetrieve::GoldOffers); }
    Promise<ShopItems> GetStoneOffers() override { return Ask(&ShopRetrieve::StoneOffers); }
    Promise<ShopItems> GetWoodOffers() override { return Ask(&ShopRetrieve::WoodOffers); }
    Promise<Ref<ShopItemPurchase>> Purchase(const std::string& itemId) override;
    Promise<LootCrateTypeSettings> GetLootCrateTypeSettings(uint32_t greatHallLevel,
                                                            ItemTypeEnum lootCrateType) override;
    Promise<> Setup() override;
    void Setup(const Ref<ShopRetrieve>& shopRetrieve) override;

private:
    Promise<ShopItems> Ask(ShopItems ShopRetrieve::*list);
    // When the server last sold this item, by its own clock: that alone tells a purchase from the one before
    // it when no answer comes.
    using Sale = std::optional<DateTime>;
    struct Before {
        Sale LastSale;
        AskForGains FindGains; // none if they do not matter
    };
    Promise<Before> Note(const ShopItem& item, bool isCrate);
    Promise<Sale> LastSaleOf(const ShopItem& item);
    Promise<Sale> AskForLastSaleOf(const std::string& itemId);
    Promise<std::optional<Ref<ShopItemPurchase>>> FindPurchase(const std::string& itemId,
                                                               const Before& before);
    void SetLastPurchasedAt(const Ref<ShopItem>& item, std::optional<DateTime> time);

    IApiClientPlayer& _api;
    IPlayerInventory& _playerInventory;
    PaidCommand<Ref<ShopItemPurchase>> _purchases;
    std::map<std::string, Promise<Sale>> _lastSales; // of what was bought in this visit
    Ref<ShopRetrieve> _shop = std::make_shared<ShopRetrieve>();
    DateTime _shopResetTime;
};

} // namespace Palvo
