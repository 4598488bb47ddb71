#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "core/Vector2.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What stands on the parcels of the world map.
namespace Palvo::inline Api::inline Poco {

// The crate of one tier of an outpost.
struct TierCrateStats {
    Ref<GeneratedLootCrateItem> GeneratedLoot;
    uint32_t TokensRequired = 0;
};

struct ContributorItem {
    std::string UserName;
    uint32_t TotalContributed = 0;
    ItemTypeEnum ContributedItemType{};
};

// What capturing a village costs while its decay, in hours, lies between two bounds.
struct VillageCaptureCostItem {
    int32_t MinHoursDecayed = 0;
    int32_t MaxHoursDecayed = 0;
    std::vector<Resource> ResourceCost;
    std::vector<InventoryItem> ItemCost;
};

// A base, an outpost, a trader, a village, a crate or whatever else stands on a parcel.
struct MapEntity {
    TileEntityTypeEnum BuildingType{};
    Vector2 Location; // of the tile
    std::string CityName;
    std::string State;
    std::string Country;
    uint32_t ParcelId = 0;
    int32_t Rotation = 0;
    bool IsPlayers = false;
    int32_t BuildingLevel = 0;
    BuildingSkinEnum BuildingSkin{};
    bool IsNpc = false;
    DateTime LevelStartAt; // construction of the current level
    DateTime LevelAvailableAt;
    std::string EntityId;
    DateTime LastInteractionDate; // of the player
    DateTime NextAvailableInteractionDate;
    std::string UserNickName;
    DateTime CreatedAt;
    std::optional<DateTime> BuildingExpiresAt;
    std::vector<ContributorItem> TopContributors;
    OrderedMap<uint32_t, TierCrateStats> TieredLoot;
    OutpostTierLevelEnum OutpostTierLevel{};
    uint32_t TokenCount = 0;
    DateTime ResetAt;
    // Of villages.
    std::string EmpireOwnerId;
    std::string EmpireOwnerName;
    uint32_t EmpireOwnerFlagId = 0;
    std::vector<VillageCaptureCostItem> VillageCaptureCosts; // by decay

    // How many of the first thing that capturing the village costs.
    uint32_t VillageCaptureSingleItemCost() const;
};

// Where a base or another entity stands.
struct MapEntitySummary {
    std::string EntityId;
    Vector2 Location; // of the tile
    uint32_t ParcelId = 0;
    TileEntityTypeEnum EntityType{};
    std::string CityName;
    std::string State;
    std::string Country;
};

struct TileRetrieve {
    std::vector<Ref<MapEntity>> Buildings;
    std::optional<std::string> ETag; // the version of the tile, if the answer's header names one
};

struct TileBuildingRetrieve {
    Ref<MapEntity> TileBuilding;
};

// A building that the player has put on the map.
struct CreatedMapEntity {
    Ref<MapEntity> CreatedBuilding;
    uint32_t OutpostSlotId = 0;
    DateTime UpdatedNextCitizenAvailableAt;
    DateTime UpdatedNextCitizenStartAt;
};

struct ParcelMeta {
    uint32_t Id = 0;
    ParcelSpawningTypeEnum SpawningType{};
};

struct ParcelHotspotsRetrieve {
    std::vector<ParcelMeta> ParcelHotspots;
};

struct AvailableParcelsRetrieve {
    std::vector<uint32_t> AvailableParcelIds;
};

} // namespace Palvo::inline Api::inline Poco
