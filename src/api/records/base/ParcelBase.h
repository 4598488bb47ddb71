#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "core/Vector2.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"

#include <cstdint>
#include <optional>
#include <vector>

// A whole base, its great hall, and what changing the base leads to.
namespace Palvo::inline Api::inline Poco {

struct MapEntitySummary;
struct ParcelBuilding;
struct ParcelBuildingTypeEntry;
struct ScoutRetrieve;

// What a level of the great hall unlocks.
struct GreatHallLevelFanfare {
    int32_t Level = -1;
    std::vector<ParcelBuildingTypeEnum> BuildingsUnlocked;
    std::vector<TroopTypeEnum> TroopsUnlocked;
    OrderedMap<ParcelBuildingTypeEnum, uint32_t> BuildingCountsAdded; // further buildings of each kind
    std::vector<ParcelBuildingTypeEnum> BuildingUpgradesUnlocked;
};

struct ParcelBase {
    bool IsPlayers = false;                                   // set by whoever loads the base
    OrderedMap<Vector2, Ref<ParcelBuilding>> ParcelBuildings; // by cell
    std::vector<Ref<ParcelBuildingTypeEntry>> ParcelBuildingTypeEntries;
    Ref<Poco::ScoutRetrieve> ScoutRetrieve;
    OrderedMap<int32_t, GreatHallLevelFanfare> GreatHallLevelUpFanfares; // by level
    OrderedMap<ParcelBuildingTypeEnum, int32_t> AppliedCharmCounts;
    std::vector<InventoryItem> DefenderPets;

    // A base with collections of its own. The buildings in them are the same ones.
    Ref<ParcelBase> DeepClone() const;
};

// The great hall and the taxes of the player.
struct GreatHallInfo {
    DateTime NextCitizenAvailableAt;
    DateTime NextCitizenStartAt;
    uint32_t GreatHallLevel = 0;
    DateTime GreatHallLevelAvailable; // end of the construction of the level
    DateTime NextTaxBoostAvailableAt;
    DateTime TaxBoostStartedAt;
    uint32_t CitizenTaxRate = 0;
    uint32_t TaxBoostMultiplier = 0;
    DateTime TaxLastCollectedAt;
    float TaxMaxDuration = 0;
    int32_t TaxReserve = 0;
    std::vector<Resource> ScoutCost; // of looking for an opponent
};

// A base skin on offer.
struct BaseSkinSettings {
    BuildingSkinEnum Skin{};
    DateTime StartAt;
    int32_t Priority = 0;
    int32_t RuneCost = 0;
    std::optional<DateTime> EndAt;
    int32_t ReputationRequired = 0;
    int32_t SaleRuneCost = 0;
    DateTime SaleStartsAt;
    DateTime SaleEndsAt;
};

struct ClaimCitizenInfo {
    DateTime NextCitizenAvailableAt;
    DateTime NextCitizenStartAt;
    uint32_t TaxProductionRate = 0;
    Ref<ParcelBuilding> UpdatedGreatHall;
    std::vector<Resource> ScoutCost;
};

struct BuildingCreation {
    std::vector<Resource> NextVacantCost;
};

struct BulkWallUpdate {
    std::vector<Ref<ParcelBuilding>> ParcelBuildings; // the walls
};

struct UpdateBaseLocationResponse {
    DateTime UpdatedMoveBaseCostResetsAt;
    std::vector<Resource> ResourceCost; // of the next move
    Ref<MapEntitySummary> NewBaseInfo;
};

struct MoveBaseData {
    std::vector<Resource> MoveBaseResourceCosts;
    DateTime MoveBaseResetTime;
};

} // namespace Palvo::inline Api::inline Poco

namespace Palvo::inline Mobile::Modules::Baseview {
using IBase = ParcelBase; // the base that the base view shows
}
