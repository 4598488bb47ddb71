#pragma once

#include "api/records/army/Army.h"
#include "api/records/army/SpellLevelStat.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The player's inventory, the catalogue of items, and what items are used for.
namespace Palvo::inline Api::inline Poco {

struct MapEntity;
struct ParcelBuilding;

// The catalogue's entry for one kind of item.
struct InventoryItemStats {
    InventoryItemTypeEnum ItemType{};
    TimeSpan Duration; // of its effect
    double BoostMultiplier = 0;
    std::string Title;
    std::string Description;
    InventoryCategoryTypeEnum InventoryCategory{};
    TroopStatsTable TroopStats; // of the one entry that carries them
    SpellStatsTable SpellStats; // likewise
    std::vector<Resource> SingleUseCost;
    bool IsPurchasableForSingleUse = false;
    DateTime ReleasedAt;
    std::optional<DateTime> ExpiresAt;
    std::vector<InventoryItem> InventoryItemCost;
    int32_t SkinType = 0;
    std::vector<InventoryItem> CraftItemCost;
};

struct Inventory {
    std::vector<Resource> Resources;
    std::vector<InventoryItem> InventoryItems;
    std::vector<Ref<Poco::InventoryItemStats>> InventoryItemStats;
    OrderedMap<InventoryItemTypeEnum, ItemRarityTypeEnum> ItemRarityStats;
};

struct EagleTempleRetrieve {
    OrderedMap<ItemTypeEnum, uint32_t> TokenExchangeRates; // the tokens that one item is worth
};

struct EagleTempleExchangeTransaction {
    std::string TransactionId;
};

struct InventoryRetrieve {
    Ref<Poco::Inventory> Inventory;
    std::string InventoryETag; // the version of the inventory
    Ref<Poco::Army> Army;
    Ref<Poco::EagleTempleRetrieve> EagleTempleRetrieve;
};

// Where an item is used, and on what.
struct ApplyInventoryItemArgs {
    uint32_t TileIdX = 0;
    uint32_t TileIdY = 0;
    uint32_t ParcelId = 0;
    ItemTypeEnum ItemType{};
    uint32_t OutpostSlot = 0;
    bool IsPurchasingSingleUse = false; // instead of spending an owned item
    std::optional<std::string> ParcelBuildingId;
    SpeedupTargetTypeEnum SpeedupTargetType{};
};

// What the use of an item has changed. Absent is what it has not.
struct AppliedInventoryItem {
    Ref<MapEntity> RetrievedCardDealer; // or an outlaw trader
    uint32_t SlotId = 0;
    std::optional<DateTime> UpdatedShopResetAt;
    std::optional<std::vector<Ref<BarrackUnit>>> AvailableTroopUnits;
    std::optional<DateTime> UpdatedNextCitizenStartAt;
    std::optional<DateTime> UpdatedCitizenAvailableAt;
    Ref<ParcelBuilding> UpdatedParcelBuilding;
    std::optional<std::vector<Ref<BarrackUnit>>> TrainingTroopUnits;
    std::vector<Ref<ResearchStat>> UpdatedResearchStats;
};

struct ItemRecipe {
    ItemTypeEnum ItemType{};
    std::vector<InventoryItem> CraftingCost;
};

struct CraftItemArgs {
    ItemTypeEnum ItemType{};
    int32_t ItemCount = 0;
};

struct CraftingTransaction {
    std::string TransactionId;
    CraftItemArgs CraftItemArgsUsed; // filled by whoever asked
};

} // namespace Palvo::inline Api::inline Poco
