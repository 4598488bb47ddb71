/*
 * Turns the protocol's messages for inventory, crafting and the shop into the records of the API.
 * Mappings that are a matter of names are declared with COPY, whose string pairs a field of the
 * record with one of the message. Where a field needs a choice or a key, a Convert overload names
 * it with a minus so that Copy leaves it out, and then fills it by hand.
 */
#include "protocol/messages/Inventory.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/army/Army.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/map/MapEntity.h"
#include "api/records/shop/Shop.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"

namespace Palvo::inline Api::inline Poco {

COPY(InventoryItemStats, InventoryItemStatsProto)
COPY(Inventory, InventoryItemsRetrieveProtoResponse, "Resources = UpdatedPlayerInventory")
COPY(EagleTempleRetrieve, InventoryItemsRetrieveProtoResponse)
COPY(EagleTempleExchangeTransaction, TokenExchangeProtoResponse)
COPY(InventoryRetrieve, InventoryItemsRetrieveProtoResponse,
     "Inventory = *, InventoryETag = InventoryEtag, Army = *, EagleTempleRetrieve = *")

void Convert(const ApplyInventoryItemProtoRepsonse& message, AppliedInventoryItem& record) {
    Copy<"RetrievedCardDealer = SummonedTileBuilding">(message, record);
    // An empty list in the message leaves the record's field unset, so a reader finds no value
    // rather than a list of no troops. The reset has to come after Copy.
    if (message.AvailableTroopUnits.empty()) record.AvailableTroopUnits.reset();
    if (message.TrainingTroopUnits.empty()) record.TrainingTroopUnits.reset();
}

COPY(CraftingTransaction, CraftInventoryItemProtoResponse, "-CraftItemArgsUsed")

COPY(ShopRetrieve, ShopRetrieveProtoResponse,
     "GoldOffers = GoldDeals, WoodOffers = WoodDeals, StoneOffers = StoneDeals, SpeedUpPacks = SpeedupPacks")
COPY(ShopItem, ShopItemProto)

void Convert(const ShopItemPurchaseProtoResponse& message, ShopItemPurchase& record) {
    Copy<"GeneratedLootCrateItem = GeneratedLootCrate?">(message, record);
    Assign(message.OriginalPlayerInventory, record.GeneratedLootCrateItem->OriginalPlayerInventory);
}

void Convert(const PurchasableItemProto& message, PurchasableItem& record) {
    Copy<"-InAppPurchaseProductType">(message, record);
    // Derived from the flag alone: whatever is not a subscription counts as a consumable.
    record.InAppPurchaseProductType = message.IsSubscription ? InAppPurchaseProductType::Subscription
                                                             : InAppPurchaseProductType::Consumable;
}

void Convert(const SpecialOffersRetrieveProtoResponse& message, SpecialOffersRetrieve& record) {
    Copy<"-SpecialOffers">(message, record);
    // The message lists the offers while the record looks them up by purchase type, so each is
    // converted whole and filed under its own InAppPurchaseType.
    for (const PurchasableItemProto& offer : message.SpecialOffers)
        record.SpecialOffers.Set(InAppPurchaseTypeEnum(offer.InAppPurchaseType),
                                 To<Ref<PurchasableItem>>(offer));
}

COPY(SubscriptionItem, SubscriptionItemProto, "OriginalPlatform = BuilderPassOriginalPlatform")

} // namespace Palvo::inline Api::inline Poco
