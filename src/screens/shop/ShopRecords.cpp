/*
 * Decides what an offer contains and whether it can be bought now. One walk over the contents
 * serves both the lines on show and the test for emptiness, so the two can't disagree.
 */
#include "screens/shop/ShopRecords.h"

#include "foundation/PalvoTime.h"

namespace Palvo {

namespace {

// Calls back with each thing: its kind, how much there is of it, and its skin if it is one.
template <class F> void ForEachContent(const PurchasableItem& offer, F take) {
    // A skin has no amount and goes out with 0; everything else has -1 in place of a skin.
    for (const BuildingSkinEnum skin : offer.PurchasedBaseSkins)
        take(int(ItemTypeEnum::BaseSkin), 0, int(skin));
    for (const Resource& resource : offer.PurchasedResources)
        if (resource.ResourceValue > 0) take(int(resource.ResourceType), resource.ResourceValue, -1);
    for (const auto* items :
         {&offer.PurchasedConsumables, &offer.PurchasedLootCrates, &offer.PurchasedTroopCards})
        for (const auto& [type, count] : *items)
            if (count > 0) take(int(type), int(count), -1);
}

} // namespace

std::vector<Owned<SpecialOfferEntryViewModel>> LinesOf(const PurchasableItem& offer) {
    std::vector<Owned<SpecialOfferEntryViewModel>> lines;
    ForEachContent(offer, [&](int type, int count, int skin) {
        lines.push_back(MakeOwned<SpecialOfferEntryViewModel>(type, count, skin));
    });
    return lines;
}

bool IsOnSale(const PurchasableItem& offer) {
    // An end at or before the start also counts as over.
    if (offer.EndAt && (*offer.EndAt <= offer.StartAt || *offer.EndAt <= PalvoTime::UtcNow())) return false;
    // These are on sale without a look at the contents or the purchase limit.
    if (!offer.SelectableItems.IsEmpty() || offer.SubscriptionType != SubscriptionTypeEnum::None) return true;
    bool isEmpty = true;
    ForEachContent(offer, [&](int, int, int) { isEmpty = false; });
    // With a limit of 2, the offer is still on sale after one purchase and gone after the second.
    return !isEmpty && int64_t(offer.TotalPurchasedCount) < offer.MaxPurchasesAllowed;
}

bool IsOnSale(const ShopItem& item) { return item.ItemCount > 0 && item.ItemType != ItemTypeEnum::None; }

} // namespace Palvo
