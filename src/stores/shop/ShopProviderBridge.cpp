#include "stores/shop/ShopProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "core/Errors.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/SessionSignals.h"
#include "stores/Lists.h"

namespace Palvo {
namespace {

using Bought = std::optional<Ref<ShopItemPurchase>>;

// Nobody sells wood and stone one by one.
Ref<ShopItem> Find(const ShopRetrieve& shop, const std::string& itemId) {
    for (const auto* list : {&shop.DailyDeals, &shop.LootCrates, &shop.GoldOffers, &shop.SpeedUpPacks})
        if (const Ref<ShopItem>* item = FindBy(*list, &ShopItem::ItemId, itemId)) return *item;
    return nullptr;
}

// An answer without a crate is converted to an empty one.
bool IsCrate(const Ref<GeneratedLootCrateItem>& crate) {
    return crate &&
           (crate->LootCrateType != ItemTypeEnum::None || !crate->Resources.empty() || !crate->Items.empty());
}

} // namespace

ShopProviderBridge::ShopProviderBridge(IApiClientPlayer& api, IPlayerInventory& playerInventory,
                                       PromiseTimerRunner& timers, LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _playerInventory(playerInventory) {
    ForgetSetupAfter(logoutSignal);
    logoutSignal.Subscribe(this, [this] {
        _shop = std::make_shared<ShopRetrieve>();
        _lastSales.clear();
    });
}

void ShopProviderBridge::Setup(const Ref<ShopRetrieve>& shopRetrieve) {
    _shop = shopRetrieve;
    _shopResetTime = _shop->ShopResetsAt;
    for (const Ref<ShopItem>& deal : ShopItems(_shop->DailyDeals))
        RaiseLogged("ShopProviderBridge.Setup() OnShopItemUpdated Failed!", OnShopItemUpdated, deal);
    FinishSetup();
}

Promise<> ShopProviderBridge::Setup() {
    return Reload([this] { return _api.Shop.Get(); }, [this](const Ref<ShopRetrieve>& shop) { Setup(shop); });
}

Promise<DateTime> ShopProviderBridge::GetShopResetTime() {
    return WhenSetup([this] { return _shopResetTime; });
}

void ShopProviderBridge::SetShopResetTime(DateTime newResetTime) {
    _shopResetTime = newResetTime;
    OnShopResetTimeUpdated.Raise(newResetTime);
}

Promise<IShopProvider::ShopItems> ShopProviderBridge::Ask(ShopItems ShopRetrieve::*list) {
    return WhenSetup([this, list] { return _shop.get()->*list; });
}

void ShopProviderBridge::SetLastPurchasedAt(const Ref<ShopItem>& item, std::optional<DateTime> time) {
    item->LastPurchasedAt = time;
    RaiseLogged("ShopProviderBridge.Purchase() OnShopItemUpdated Failed!", OnShopItemUpdated, item);
}

Promise<Ref<ShopItemPurchase>> ShopProviderBridge::Purchase(const std::string& itemId) {
    using Answer = Promise<Ref<ShopItemPurchase>>;
    const Ref<ShopItem> item = Find(*_shop, itemId);
    if (!item) return Answer::Rejected(Error("No valid shop items with id \"" + itemId + "\""));
    const bool isCrate = FindBy(_shop->LootCrates, &ShopItem::ItemId, itemId);
    const std::optional<DateTime> boughtBefore = item->LastPurchasedAt;
    const auto send = [this, item, isCrate](const Before&) {
        // What costs an ad is the player's once the ad has been watched.
        if (!item->IsAdWatchRequired) SetLastPurchasedAt(item, PalvoTime::UtcNow());
        return Changing(_api.Shop.Items.Put(item->ItemId))
            .Then(this, [isCrate](const Ref<ShopItemPurchase>& purchase) {
                if (isCrate && !IsCrate(purchase->GeneratedLootCrateItem))
                    throw UnreadableAnswerException("GeneratedLootCrateItem returned as null!");
                return purchase;
            });
    };
    return _purchases
        .RunNoting(
            this, itemId, [this, item, isCrate] { return Note(*item, isCrate); }, send,
            [this, itemId](const Before& before) { return FindPurchase(itemId, before); })
        .Then(this,
              [this, itemId](const Ref<ShopItemPurchase>& purchase) {
                  const Promise<Sale> sale = AskForLastSaleOf(itemId);
                  // Nobody is told: by the phone's clock it may still lie ahead.
                  sale.Then(
                      this,
                      [this, itemId](Sale soldAt) {
                          const Ref<ShopItem> now = Find(*_shop, itemId);
                          if (now && soldAt) now->LastPurchasedAt = soldAt;
                      },
                      [](const std::exception&) {}); // the next purchase asks
                  _lastSales.insert_or_assign(itemId, sale);
                  if (itemId.starts_with("DailyDeal")) AttributionEvents::Log(itemId);
                  return purchase;
              })
        .Catch(this, [this, item, boughtBefore](const std::exception_ptr& error) {
            if (!IsStillUnderWay(error)) SetLastPurchasedAt(item, boughtBefore);
            return Answer::Rejected(error);
        });
}

Promise<ShopProviderBridge::Before> ShopProviderBridge::Note(const ShopItem& item, bool isCrate) {
    return LastSaleOf(item).Then(this, [this, isCrate](Sale lastSale) {
        if (!isCrate) return Promise<Before>::Resolved(Before{lastSale, nullptr});
        return NoteBelongings(this, _playerInventory).Then(this, [lastSale](const AskForGains& askForGains) {
            return Before{lastSale, askForGains};
        });
    });
}

Promise<ShopProviderBridge::Sale> ShopProviderBridge::LastSaleOf(const ShopItem& item) {
    const auto sale = _lastSales.find(item.ItemId);
    if (sale == _lastSales.end()) return Promise<Sale>::Resolved(item.LastPurchasedAt);
    if (sale->second.IsRejected()) sale->second = AskForLastSaleOf(item.ItemId);
    return sale->second;
}

Promise<ShopProviderBridge::Sale> ShopProviderBridge::AskForLastSaleOf(const std::string& itemId) {
    return _api.Shop.Get().Then(this, [itemId](const Ref<ShopRetrieve>& shop) {
        const Ref<ShopItem> item = Find(*shop, itemId);
        return item ? item->LastPurchasedAt : Sale();
    });
}

Promise<std::optional<Ref<ShopItemPurchase>>> ShopProviderBridge::FindPurchase(const std::string& itemId,
                                                                               const Before& before) {
    return Setup().Then(this, [this, itemId, before] {
        const Ref<ShopItem> now = Find(*_shop, itemId);
        if (!now || !now->LastPurchasedAt || now->LastPurchasedAt == before.LastSale)
            return Promise<Bought>::Resolved(Bought());
        _lastSales.insert_or_assign(itemId, Promise<Sale>::Resolved(now->LastPurchasedAt));
        if (!before.FindGains) return Promise<Bought>::Resolved(std::make_shared<ShopItemPurchase>());
        return before.FindGains().Then(
            this, [type = now->ItemType](const Ref<GeneratedLootCrateItem>& crate) -> Bought {
                crate->LootCrateType = type;
                return std::make_shared<ShopItemPurchase>(ShopItemPurchase{.GeneratedLootCrateItem = crate});
            });
    });
}

Promise<LootCrateTypeSettings> ShopProviderBridge::GetLootCrateTypeSettings(uint32_t greatHallLevel,
                                                                            ItemTypeEnum lootCrateType) {
    return WhenSetup([this, greatHallLevel, lootCrateType] {
        if (!_shop->LootCrateSettings) throw Error("No loot crate settings found!");
        const LootCrateLevelSettings* level = _shop->LootCrateSettings->LevelSettings.Find(greatHallLevel);
        if (!level)
            throw Error("No loot crate level settings found for great hall level " +
                        std::to_string(greatHallLevel) + "!");
        const LootCrateTypeSettings* type = level->LootCrateDropRates.Find(lootCrateType);
        if (!type)
            throw Error("No loot crate type settings found for loot crate type " + ToString(lootCrateType) +
                        "!");
        return *type;
    });
}

} // namespace Palvo
