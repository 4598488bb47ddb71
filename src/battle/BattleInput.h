#pragma once

#include "api/records/army/BattleInput.h"
#include "battle/SpellCooldown.h"

#include <optional>
#include <string>
#include <vector>

namespace Palvo::Battle {

// These are the same to the client's data and to the battle.
using BattleBuildingStats = BattleBuildingStatsData;
using BattleUnitEntry = BattleUnitEntryData;
using BattleSpellEntry = BattleSpellEntryData;
using SummonedTroopDetails = SummonedTroopDetailsData;
using BattleSummoningTreeEntry = BattleSummoningTreeEntryData;

// A building of the defending base.
struct BattleBuildingEntry {
    ParcelBuildingTypeEnum BuildingType{};
    uint32_t BuildingLevel = 0;
    Palvo::GridPosition GridPosition;   // in tiles of the base
    bool IsBuildingOrUpgrading = false; // and so does not fight
    std::optional<std::string> Id;
    std::optional<Resource> LootableResourceReserve;
    bool IsActive = true;               // an inactive one only blocks its cells, unless it is the great hall
    std::optional<float> CurrentHealth; // absent if it is whole
    DateTime SpecialDefenseEndAt;
};

// All that it takes to fight a battle from start to end, and to fight it again.
struct BattleInput {
    OrderedMap<ParcelBuildingTypeEnum, Battle::BattleBuildingStats> BattleBuildingStats;
    std::vector<BattleBuildingEntry> BattleBuildingEntries;
    TroopStatsTable TroopStats;
    std::vector<Resource> AvailableResources; // that can be plundered
    std::vector<BattleUnitEntry> UnitsAddedDuringBattle;
    SpellStatsTable SpellLevelStats;
    std::vector<BattleSpellEntry> SpellsAddedDuringBattle;
    OrderedMap<SpellTypeEnum, uint32_t> SpellCurrentLevels; // that the attacker has reached
    std::vector<BattleSummoningTreeEntry> SummoningTreesAddedDuringBattle;
    int32_t TotalAvailableTroopCount = 0;
    int32_t TotalAvailableSummoningTreeCount = 0;
    std::optional<float> TimeToSurrender; // absent if the attacker did not
    OrderedMap<BattleOutcome, int32_t> AttackerCrownPayouts;
    OrderedMap<BattleOutcome, int32_t> DefenderCrownPayouts;

    // The figures of the attacker's spells at their current levels.
    AttackerSpells GetSpellStats() const;
};

} // namespace Palvo::Battle
