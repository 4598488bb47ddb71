#include "screens/shop/ShopRecords.h"

#include "foundation/PalvoTime.h"

namespace Palvo {

std::vector<Owned<SpecialOfferEntryViewModel>> LinesOf(const PurchasableItem& offer) {
    std::vector<Owned<SpecialOfferEntryViewModel>> lines;
    const auto add = [&](auto type, auto count, int skin = -1) {
        lines.push_back(MakeOwned<SpecialOfferEntryViewModel>(int(type), int(count), skin));
    };
    for (const BuildingSkinEnum skin : offer.PurchasedBaseSkins) add(ItemTypeEnum::BaseSkin, 0, int(skin));
    for (const Resource& resource : offer.PurchasedResources)
        if (resource.ResourceValue > 0) add(resource.ResourceType, resource.ResourceValue);
    for (const auto* items :
         {&offer.PurchasedConsumables, &offer.PurchasedLootCrates, &offer.PurchasedTroopCards})
        for (const auto& [type, count] : *items)
            if (count > 0) add(type, count);
    return lines;
}

bool IsOnSale(const PurchasableItem& offer) {
    if (offer.EndAt && (*offer.EndAt <= offer.StartAt || *offer.EndAt <= PalvoTime::UtcNow())) return false;
    if (!offer.SelectableItems.IsEmpty() || offer.SubscriptionType != SubscriptionTypeEnum::None) return true;
    return int64_t(offer.TotalPurchasedCount) < offer.MaxPurchasesAllowed && !LinesOf(offer).empty();
}

bool IsOnSale(const ShopItem& item) { return item.ItemCount > 0 && item.ItemType != ItemTypeEnum::None; }

} // namespace Palvo
