#include "stores/map/OutlawTradeServiceBridge.h"

#include "api/contracts/IApiClientTile.h"
#include "api/records/map/MapBuildings.h"
#include "core/Errors.h"
#include "stores/Lists.h"
#include "stores/base/BonusAd.h"
#include "stores/inventory/Gains.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>

namespace Palvo {
namespace {

int64_t TimesPaid(int64_t owned, int64_t cost) { return cost > 0 ? std::max<int64_t>(owned, 0) / cost : 0; }

// What costs nothing can be had as often as one likes.
int32_t AffordableAmount(const OutlawShopItem& item, const std::vector<InventoryItem>& items,
                         const std::vector<Resource>& resources) {
    int64_t amount = INT32_MAX;
    for (const InventoryItem& cost : item.ItemCost) {
        const InventoryItem* owned = FindBy(items, &InventoryItem::ItemType, cost.ItemType);
        amount = std::min(amount, owned ? TimesPaid(owned->Count, cost.Count) : 0);
    }
    for (const Resource& cost : item.ResourceCost) {
        const Resource* owned = FindBy(resources, &Resource::ResourceType, cost.ResourceType);
        amount = std::min(amount, owned ? TimesPaid(owned->ResourceValue, cost.ResourceValue) : 0);
    }
    return int32_t(amount);
}

} // namespace

OutlawTradeServiceBridge::OutlawTradeServiceBridge(IApiClientTile& api, IApiClientPlayer& playerApi,
                                                   IPlayerInventory& playerInventory,
                                                   PromiseTimerRunner& timers)
    : Store(timers), _api(api), _playerApi(playerApi), _playerInventory(playerInventory) {}

Promise<Ref<OutlawShopItem>> OutlawTradeServiceBridge::GetShopItem(ItemTypeEnum itemType) {
    return WhenSetup([this, itemType] {
        if (_shopItems.empty()) throw Error("No Shop Items Found");
        const Ref<OutlawShopItem>* item = FindBy(_shopItems, &OutlawShopItem::ItemType, itemType);
        if (!item) throw Error("No Shop Items of ItemTypeEnum: " + ToString(itemType) + " found");
        return *item;
    });
}

Promise<std::vector<Ref<OutlawShopItem>>>
OutlawTradeServiceBridge::GetShopItems(uint32_t tileIdX, uint32_t tileIdY, int32_t parcelId,
                                       const std::string& buildingId) {
    // Nobody must read the prices of another outlaw.
    ForgetSetup();
    const unsigned opening = ++_openings;
    return _api.Parcel.Outlaw.Get(tileIdX, tileIdY, std::to_string(parcelId), buildingId)
        .Then(this, [this, opening](const Ref<OutlawRetrieve>& outlaw) {
            if (opening == _openings) {
                _shopItems = outlaw->ShopItems;
                FinishSetup();
            }
            return outlaw->ShopItems;
        });
}

Promise<Ref<OutlawPurchase>> OutlawTradeServiceBridge::OutlawTrade(int32_t tileIdX, int32_t tileIdY,
                                                                   int32_t parcelId,
                                                                   const std::string& buildingId,
                                                                   const OutlawShopItem& shopItem,
                                                                   int32_t count) {
    const auto send = [=, this, id = shopItem.ItemID] {
        return _api.Parcel.Outlaw.Put(uint32_t(tileIdX), uint32_t(tileIdY), std::to_string(parcelId),
                                      buildingId, count, id);
    };
    Bargain bargain{{}, shopItem.ItemType};
    for (const Resource& cost : shopItem.ResourceCost)
        bargain.Given.push_back(ItemTypeEnum(cost.ResourceType));
    for (const InventoryItem& cost : shopItem.ItemCost) bargain.Given.push_back(ItemTypeEnum(cost.ItemType));
    // Its bonus is lost with the answer.
    return RunTrade(this, _playerInventory, _trades, buildingId + shopItem.ItemID + std::to_string(count),
                    bargain, send, std::make_shared<OutlawPurchase>(OutlawPurchase{_shopItems, ""}))
        .Then(this, [this](const Ref<OutlawPurchase>& purchase) {
            if (IsSetup()) _shopItems = purchase->ShopItems;
            RaiseLogged("OutlawTradeServiceBridge.OutlawTrade Failed to invoke "
                        "OnOutlawTradeTransactionComplete!",
                        OnOutlawTradeTransactionComplete, purchase);
            return purchase;
        });
}

Promise<Ref<AdInstance>> OutlawTradeServiceBridge::GetBonus(const std::string& transactionId) {
    return BonusAd(_playerApi, AdTypeEnum::BoostOutlawTrade, transactionId);
}

Promise<int32_t> OutlawTradeServiceBridge::GetTradeableAmount(ItemTypeEnum itemType) {
    return GetShopItem(itemType).Then(this, [this](const Ref<OutlawShopItem>& item) {
        return _playerInventory.GetInventoryItems().Then(
            this, [this, item](const std::vector<InventoryItem>& items) {
                return _playerInventory.GetResourceItems().Then(
                    this, [item, items](const std::vector<Resource>& resources) {
                        return AffordableAmount(*item, items, resources);
                    });
            });
    });
}

} // namespace Palvo
