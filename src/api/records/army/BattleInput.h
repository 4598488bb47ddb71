#pragma once

#include "api/records/army/BattleBuff.h"
#include "api/records/army/SpellLevelStat.h"
#include "api/records/army/TroopUnit.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/GridPosition.h"
#include "core/OrderedMap.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// All that it takes to fight a battle once more. Battle times are in seconds.
namespace Palvo::inline Api::inline Poco {

// The figures of one kind of building, by its level.
struct BattleBuildingStatsData {
    ParcelBuildingTypeEnum BuildingType{};
    std::optional<BattleBuff> BuildingBattleBuff;
    OrderedMap<uint32_t, float> DefenseTargetRange;
    OrderedMap<uint32_t, uint32_t> BuildingHp;
    OrderedMap<uint32_t, TimeSpan> DefenseDamageFrequency; // between two shots
    OrderedMap<uint32_t, uint32_t> DefenseDamageValue;     // of one shot
    OrderedMap<uint32_t, float> DefenseDamageDelay;        // from the shot to its damage
    OrderedMap<uint32_t, std::vector<Resource>> StorageItems;
    // When the building brings out defending units, and how many.
    OrderedMap<uint32_t, std::vector<TimeSpan>> DefenseUnitsGenerationTimeSpans;
    OrderedMap<uint32_t, uint32_t> SentryUnitCounts;
    OrderedMap<uint32_t, float> DefenseSplashRadius;
    OrderedMap<uint32_t, float> DefenseInnerRadius;
    uint32_t BuildingSize = 0; // in cells
    OrderedMap<uint32_t, std::vector<SpellTypeEnum>> SpellsBlocked;
};

struct BattleBuildingEntryData {
    ParcelBuildingTypeEnum BuildingType{};
    uint32_t BuildingLevel = 0;
    Palvo::GridPosition GridPosition;
    bool IsBuildingOrUpgrading = false; // and so does not defend
    std::string Id;
    std::optional<Resource> LootableResourceReserve;
    bool IsActive = false;
    std::optional<float> CurrentHealth; // that it starts the battle with
    DateTime SpecialDefenseEndAt;
};

// What the attacker placed during the battle.
struct BattleUnitEntryData {
    TroopTypeEnum TroopType{};
    uint32_t BattleUnitLevel = 0;
    float DeployAtTime = 0;
    GridPosition PlacedAt;
    std::string Id; // of the troop in the army
};

struct BattleSpellEntryData {
    SpellTypeEnum SpellType{};
    float DeployAtTime = 0;
    GridPosition PlacedAt;
};

struct SummonedTroopDetailsData {
    TroopTypeEnum TroopType{};
    uint32_t BattleUnitLevel = 0;
};

struct BattleSummoningTreeEntryData {
    float DeployAtTime = 0;
    GridPosition PlacedAt;
    std::vector<SummonedTroopDetailsData> SummonedTroops;
};

struct BattleInputData {
    OrderedMap<ParcelBuildingTypeEnum, BattleBuildingStatsData> BattleBuildingStats;
    std::vector<BattleBuildingEntryData> BattleBuildingEntries;
    TroopStatsTable TroopStats;
    std::vector<Resource> AvailableResources;
    std::vector<BattleUnitEntryData> UnitsAddedDuringBattle;
    SpellStatsTable SpellLevelStats;
    std::vector<BattleSpellEntryData> SpellsAddedDuringBattle;
    OrderedMap<SpellTypeEnum, uint32_t> SpellCurrentLevels;
    std::vector<BattleSummoningTreeEntryData> SummoningTreesAddedDuringBattle;
    int32_t TotalAvailableTroopCount = 0;
    int32_t TotalAvailableSummoningTreeCount = 0;
    std::optional<float> TimeToSurrender; // absent if the attacker did not
    OrderedMap<BattleOutcome, int32_t> AttackerCrownPayouts;
    OrderedMap<BattleOutcome, int32_t> DefenderCrownPayouts;
};

} // namespace Palvo::inline Api::inline Poco
