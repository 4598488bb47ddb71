#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "core/Vector2.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Palvo {
class BuildingModel; // a model of the scene; only the base view knows what it is
}

// The buildings of a base.
namespace Palvo::inline Api::inline Poco {

// A figure for each level of a building.
template <class T> using ByLevel = OrderedMap<uint32_t, T>;

struct ParcelBuilding {
    // A number that also keeps, until it is written, whether it is the highest level.
    class Level {
    public:
        Level(uint32_t value = 0) : _value(value) {}
        operator uint32_t() const { return _value; }

    private:
        friend struct ParcelBuilding;
        uint32_t _value;
        mutable std::optional<bool> _isMaxLevel;
    };

    uint64_t BaseBuildingId = NewBaseBuildingId(); // tells records apart; the server does not know it
    uint64_t RequestNumber = 0; // of the request that was answered with this: a later one knows better
    ParcelBuildingTypeEnum ParcelBuildingType{};
    BuildingSkinEnum ParcelBuildingSkin{};
    int32_t Rotation = 0;
    uint32_t LotId = 0; // the cell: 32 x + y
    std::string BuildingId;
    uint32_t BuildingSize = 0; // in cells
    Level BuildingLevel;
    DateTime BuildingAvailableAt; // end of the construction of the current level
    DateTime BuildingStartAt;
    ByLevel<TimeSpan> BuildWaitTime;
    ByLevel<uint32_t> UpgradeGHLevelRequired;
    ByLevel<std::vector<Resource>> StorageItems;
    ByLevel<std::vector<Resource>> BuildCost;
    ByLevel<uint32_t> TroopLevelsCap;
    ByLevel<uint32_t> CitizenCountRequired;
    ByLevel<uint32_t> BuildingHp; // has every level
    ByLevel<std::vector<TimeSpan>> DefenseUnitsGenerationTimeSpans;
    ByLevel<uint32_t> DefenseDamageValue;
    ByLevel<float> DefenseTargetRange;
    ByLevel<TimeSpan> DefenseDamageFrequency;
    ByLevel<float> DefenseDamageDelay;
    ByLevel<float> DefenseSplashRadius;
    ByLevel<float> DefenseInnerRadius;
    ByLevel<uint32_t> SentryUnitCounts;
    ByLevel<std::vector<InventoryItem>> RequiredItems;
    std::optional<DateTime> ActiveAt;
    ByLevel<std::vector<Resource>> ActivationCost;
    ByLevel<Resource> ResourceProduction;  // the rate, with the capacity
    int32_t ResourceMaxProductionRate = 0; // of all levels
    int32_t ResourceMaxPocketCapacity = 0;
    Resource ResourceReserve; // produced and not yet collected
    std::optional<DateTime> ReservesLastCalculatedAt;
    ByLevel<double> LootablePercentage;
    std::optional<float> CurrentHealth;
    ByLevel<std::vector<SpellTypeEnum>> SpellsBlocked;
    ByLevel<std::vector<InventoryItem>> SpecialDefenseItemCost;
    ByLevel<TimeSpan> SpecialDefenseDuration;
    DateTime SpecialDefenseStartAt;
    DateTime SpecialDefenseEndAt;
    ByLevel<uint32_t> PetLevelCap;

    Vector2 GridPos() const { return {float(LotId / 32), float(LotId % 32)}; }
    void SetGridPos(Vector2 cell);

    bool IsMaxLevel() const;
    bool IsDoneBuilding() const;
    bool IsUpgrading() const { return BuildingLevel > 1 && !IsDoneBuilding(); }
    bool IsConstructingFirstLevel() const { return BuildingLevel == 1 && !IsDoneBuilding(); }

    ResourceItemTypeEnum GetProductionResourceItemType() const {
        return GetProductionResourceItemType(ParcelBuildingType);
    }
    AdTypeEnum GetProductionResourceAdBoostType() const {
        return GetProductionResourceAdBoostType(ParcelBuildingType);
    }
    static ResourceItemTypeEnum GetProductionResourceItemType(ParcelBuildingTypeEnum buildingType);
    static AdTypeEnum GetProductionResourceAdBoostType(ParcelBuildingTypeEnum buildingType);

private:
    static uint64_t NewBaseBuildingId();
};

// One kind of building, as the build menu offers it.
struct ParcelBuildingTypeEntry {
    ParcelBuildingTypeEnum ParcelBuildingType{};
    std::vector<ResearchTypeEnum> RequiredResearch;
    int32_t CurrentBuildingCount = 0;
    OrderedMap<uint32_t, uint32_t> MaxBuildingCount; // by level of the great hall
    ParcelBuildingListEntryEnum BuildingListEntry{}; // the tab of the menu
    // The base view puts the models here, under the level less one.
    OrderedMap<int32_t, OrderedMap<BuildingSkinEnum, Ref<BuildingModel>>> BuildingModelsByLevel;
    Ref<ParcelBuilding> SampleBuilding = std::make_shared<ParcelBuilding>(); // carries the figures by level

    // The model for a level, or for the nearest level that has any; a skin without one shows the default.
    Ref<BuildingModel> RetrieveBuildingModel(int32_t level, BuildingSkinEnum parcelBuildingSkin) const;
};

struct ParcelBuildingList {
    std::vector<Ref<ParcelBuildingTypeEntry>> BuildingsList;
};

// What creating, changing or finishing a building led to.
struct ParcelBuildingUpdateInfo {
    Ref<ParcelBuilding> UpdatedParcelBuilding;
    DateTime UpdatedNextCitizenAvailableAt;
    DateTime UpdatedNextCitizenStartAt;
    std::optional<DateTime> UpdatedShopResetAt;
    std::optional<double> PreviousPlayableRadius;
    std::optional<double> CurrentPlayableRadius;
};

} // namespace Palvo::inline Api::inline Poco
