#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What the player does at the buildings of the map: outposts, traders, villages and the trading post.
namespace Palvo::inline Api::inline Poco {

struct MapEntity;

struct PlayerOutpostsRetrieve {
    OrderedMap<uint32_t, Ref<MapEntity>> PlayerOutposts; // by slot; one may be empty
    DateTime GenerateTokensAdRewardRespawnsAt;
    uint32_t OutpostGhLevelRequired = 0;
};

struct OutpostTokenDonationTransaction {
    Ref<MapEntity> UpdatedOutpost;
    uint32_t OutpostSlotId = 0;
};

struct CardPack {
    int32_t Amount = 0;
    std::vector<Resource> ResourceCost;
    uint32_t GHLevelRequired = 0;
};

struct CardDealerRetrieve {
    DateTime NextReset;
    std::vector<Resource> Cost; // of a draw
    std::optional<DateTime> BuildingExpiresAt;
    OrderedMap<uint32_t, CardPack> AvailableCardPacks;
};

struct CardDealerPurchase {
    DateTime NextReset;
    std::vector<Resource> Cost; // of the next draw
    std::vector<InventoryItem> CardsDrawn;
    OrderedMap<uint32_t, CardPack> AvailableCardPacks;
};

struct OutlawShopItem {
    std::string ItemID;
    ItemTypeEnum ItemType{};
    int32_t ItemCount = 0;
    std::vector<Resource> ResourceCost;
    std::vector<InventoryItem> ItemCost;
};

struct OutlawRetrieve {
    std::vector<Ref<OutlawShopItem>> ShopItems;
    std::optional<DateTime> BuildingExpiresAt;
    bool IsTileRefreshed = false;
};

struct OutlawPurchase {
    std::vector<Ref<OutlawShopItem>> ShopItems;
    std::string TransactionId;
};

struct MapVillageRetrieve {
    Ref<MapEntity> MapVillage;
    bool IsCapturedByDeletedEmpire = false;
};

struct CaptureMapVillageRetrieve {
    Ref<MapEntity> MapVillage;
};

// The villages of the player's empire, and the gifts that they give.
struct ImperialVillageData {
    int32_t VillageCount = 0;
    DateTime GiftsResetAt;
    int32_t GiftsRemaining = 0;
    std::vector<ItemTypeEnum> SelectableGiftItemTypes;
};

struct ImperialVillageGiftsRetrieve {
    Ref<Poco::ImperialVillageData> ImperialVillageData;
};

struct ClaimImperialVillageGiftsData {
    OrderedMap<ItemTypeEnum, int32_t> GiftsSelected;
};

struct TradeOffer {
    ItemTypeEnum InputItemType{}; // what the player gives
    int32_t InputAmount = 0;
    ItemTypeEnum OutputItemType{}; // what the player gets
    int32_t OutputAmount = 0;
    bool IsSpecialOffer = false;
};

struct ExchangeRates {
    DateTime SpecialResetTime;
    std::vector<TradeOffer> TradeOffers;
};

struct TradeTransaction {
    std::string TransactionID;
    std::vector<Resource> UpdatedPlayerInventory;
    std::vector<Resource> OriginalPlayerInventory; // before the exchange
};

} // namespace Palvo::inline Api::inline Poco
