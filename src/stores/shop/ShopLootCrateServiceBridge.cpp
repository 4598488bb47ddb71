#include "stores/shop/ShopLootCrateServiceBridge.h"

#include "api/records/shop/Shop.h"
#include "core/Errors.h"
#include "foundation/AttributionEvents.h"
#include "stores/shop/IShopProvider.h"

namespace Palvo {
namespace {

void LogPurchase(ItemTypeEnum lootCrateType) {
    switch (lootCrateType) {
    case ItemTypeEnum::RareLootCrate:
    case ItemTypeEnum::RareShopCrate:
        return AttributionEvents::Log("RareChestPurchased");
    case ItemTypeEnum::LegendaryLootCrate:
        return AttributionEvents::Log("LegendaryChestPurchased");
    case ItemTypeEnum::EpicLootCrate:
    case ItemTypeEnum::EpicShopCrate:
        return AttributionEvents::Log("EpicChestPurchased");
    default:
        return;
    }
}

} // namespace

Promise<Ref<GeneratedLootCrateItem>> ShopLootCrateServiceBridge::GetShopLootCrateItem() {
    if (_itemId.empty()) return Promise<Ref<GeneratedLootCrateItem>>::Rejected(Error("No set itemId!"));
    return _shopProvider.Purchase(_itemId).Then(this, [](const Ref<ShopItemPurchase>& purchase) {
        if (!purchase->GeneratedLootCrateItem) throw Error("GeneratedLootCrateItem returned as null!");
        LogPurchase(purchase->GeneratedLootCrateItem->LootCrateType);
        return purchase->GeneratedLootCrateItem;
    });
}

} // namespace Palvo
