#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/OrderedMap.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <vector>

// What crates and prizes hold.
namespace Palvo::inline Api::inline Poco {

// What a crate or a reward gave.
struct GeneratedLootCrateItem {
    ItemTypeEnum LootCrateType{};
    std::vector<Resource> Resources;
    std::vector<InventoryItem> Items;
    std::vector<Resource> OriginalPlayerInventory; // what the player had before
};

// What a pickup on the map gave.
struct LootcrateResourceCollection {
    std::vector<Resource> ResourcesFound;
    std::vector<InventoryItem> ItemsFound;
    std::vector<Resource> UpdatedPlayerInventory;
    std::vector<Resource> OriginalPlayerInventory;
};

struct LootRateItem {
    ItemTypeEnum ItemType{};
    float LootRate = 0;
    float MinValue = 0;
    float MaxValue = 0;
};

struct LootRateCardType {
    ItemRarityTypeEnum RarityType{};
    float LootRate = 0;
    float MinValue = 0;
    float MaxValue = 0;
};

struct LootCrateTypeSettings {
    std::vector<LootRateItem> ResourceLoots;
    std::vector<LootRateCardType> CardLoots;
};

struct LootCrateLevelSettings {
    OrderedMap<ItemTypeEnum, LootCrateTypeSettings> LootCrateDropRates; // by kind of crate
};

// What the crates of the shop may hold.
struct LootCrateSettings {
    OrderedMap<uint32_t, LootCrateLevelSettings> LevelSettings; // by level of the great hall
};

struct RarityItemCard {
    ItemRarityTypeEnum RarityType{};
    int32_t ItemCount = 0;
};

// The prize of an event.
struct PrizeCrateItem {
    std::vector<Resource> Resources;
    std::vector<InventoryItem> Items;
    OrderedMap<ItemRarityTypeEnum, uint32_t> RarityCards; // cards of each rarity
    std::vector<RarityItemCard> RarityCardRewards;
};

// The prize for a range of places in a contest.
struct ContestPrizeItem {
    int32_t TopPlace = 0;
    int32_t BottomPlace = 0;
    std::vector<Resource> Resources;
    std::vector<InventoryItem> Items;
};

} // namespace Palvo::inline Api::inline Poco
