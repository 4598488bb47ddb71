#pragma once

#include "api/records/inventory/LootCrates.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/Enumeration.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"
#include "protocol/enumerations/Notifications.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The shop, the offers for real money, and subscriptions.
namespace Palvo::inline Api::inline Poco {

// What the shop sells for resources or for watching an ad.
struct ShopItem {
    std::string ItemId;
    ItemTypeEnum ItemType{};
    uint32_t ItemCount = 0;
    std::vector<Resource> ItemCost;
    std::optional<DateTime> LastPurchasedAt;
    TimeSpan ItemDuration;
    std::vector<Resource> SaleCost; // from SaleStartAt to SaleEndAt
    DateTime SaleStartAt;
    DateTime SaleEndAt;
    int32_t ValueBadge = 0;
    TintEffectTypeEnum TintEffect{};
    bool IsAdWatchRequired = false;
};

struct ShopItemPurchase {
    Ref<Poco::GeneratedLootCrateItem> GeneratedLootCrateItem;
    std::string AdInstanceId; // of the ad to watch, if any
};

ENUMERATION(InAppPurchaseProductType, Consumable = 0, NonConsumable = 1, Subscription = 2)

// An offer for real money.
struct PurchasableItem {
    InAppPurchaseTypeEnum InAppPurchaseType{};
    Poco::InAppPurchaseProductType InAppPurchaseProductType{};
    DateTime StartAt;
    std::optional<DateTime> EndAt;
    std::vector<Resource> PurchasedResources;
    std::vector<BuildingSkinEnum> PurchasedBaseSkins;
    OrderedMap<ItemTypeEnum, uint32_t> PurchasedConsumables;
    OrderedMap<ItemTypeEnum, uint32_t> PurchasedLootCrates;
    OrderedMap<ItemTypeEnum, uint32_t> PurchasedTroopCards;
    std::string IosProductId;
    std::string AndroidProductId;
    int32_t ValueBadge = 0;
    int32_t MaxPurchasesAllowed = 0;
    uint32_t TotalPurchasedCount = 0; // by the player
    PurchaseIdEnum PurchaseId{};
    std::string Title;
    std::string Description;
    std::vector<Resource> SubscriptionDailyRewards;
    SubscriptionTypeEnum SubscriptionType{};
    SpecialOfferTypeEnum SpecialOfferType{};
    OrderedMap<ItemTypeEnum, int32_t> SelectableItems; // of which the buyer may choose MaxSelectableCount
    int32_t MaxSelectableCount = 0;
};

using PurchasableItemsCollection = std::vector<Ref<PurchasableItem>>;

struct ShopRetrieve {
    DateTime ShopResetsAt;
    std::vector<Ref<ShopItem>> DailyDeals;
    std::vector<Ref<ShopItem>> LootCrates;
    std::vector<Ref<ShopItem>> GoldOffers;
    std::vector<Ref<ShopItem>> WoodOffers;
    std::vector<Ref<ShopItem>> StoneOffers;
    std::vector<Ref<ShopItem>> SpeedUpPacks;
    PurchasableItemsCollection PurchasableItems;
    Ref<Poco::LootCrateSettings> LootCrateSettings;
};

// An offer as the store of the platform words and prices it.
struct ProductInfo {
    InAppPurchaseTypeEnum ProductType{};
    std::string LocalizedPriceString;
    std::string LocalizedTitle;
    std::string LocalizedDescription;
    std::string IsoCurrencyCode;
    std::string LocalizedPrice; // the number alone, exact, with a point
    Ref<Poco::PurchasableItem> PurchasableItem;
};

struct SubscriptionItem {
    SubscriptionTypeEnum SubscriptionType{};
    bool IsRenewable = false;
    DateTime ExpiresAt;
    std::string OriginalPlatform; // on which it was bought
};

struct SpecialOffersRetrieve {
    OrderedMap<InAppPurchaseTypeEnum, Ref<PurchasableItem>> SpecialOffers;
    OrderedMap<CallToActionTypeEnum, InAppPurchaseTypeEnum> NewOffers; // by the place that announces them
    std::vector<Ref<SubscriptionItem>> Subscriptions;
};

} // namespace Palvo::inline Api::inline Poco
