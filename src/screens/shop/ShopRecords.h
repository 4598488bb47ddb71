#pragma once

#include "api/records/shop/Shop.h"
#include "core/Owned.h"
#include "screens/shop/SpecialOfferEntryViewModel.h"

#include <algorithm>

// Questions about what the shop sells.
namespace Palvo {

inline int RunesIn(const std::vector<Resource>& resources) {
    const auto runes = std::ranges::find(resources, ResourceItemTypeEnum::Rune, &Resource::ResourceType);
    return runes == resources.end() ? 0 : runes->ResourceValue;
}

// Its first cost; none: it is free.
inline std::vector<Resource> PriceOf(const ShopItem& item) {
    return {item.ItemCost.begin(), item.ItemCost.begin() + !item.ItemCost.empty()};
}

// What an offer holds, in the order in which it is shown.
std::vector<Owned<SpecialOfferEntryViewModel>> LinesOf(const PurchasableItem& offer);

// Whether there is anything to buy, now.
bool IsOnSale(const PurchasableItem& offer);
bool IsOnSale(const ShopItem& item);

} // namespace Palvo
