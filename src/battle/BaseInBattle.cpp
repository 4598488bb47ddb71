/*
 * Turns the building records of a base into what a battle needs: one entry for each building that
 * still stands, with its place and condition, and one set of figures for each type. Entries carry
 * the level and the figures hold tables by level, so the two meet through type and level when the
 * battle is made. Neither function changes the records.
 */
#include "battle/BaseInBattle.h"

#include "api/records/base/ParcelBuilding.h"

namespace Palvo::Battle {

std::vector<BattleBuildingEntry> GetBattleBuildingEntries(const std::vector<Ref<ParcelBuilding>>& buildings,
                                                          DateTime now) {
    std::vector<BattleBuildingEntry> entries;
    for (const Ref<ParcelBuilding>& building : buildings) {
        // A missing health counts as standing and is passed on as missing; zero or less is
        // destroyed.
        if (building->CurrentHealth && *building->CurrentHealth <= 0) continue;
        BattleBuildingEntry& entry = entries.emplace_back();
        entry.BuildingType = building->ParcelBuildingType;
        entry.BuildingLevel = building->BuildingLevel;
        entry.GridPosition = Palvo::GridPosition(building->GridPos());
        // The comparison is strict: a building that becomes available exactly at `now` is
        // finished.
        entry.IsBuildingOrUpgrading = building->BuildingAvailableAt > now;
        if (!building->BuildingId.empty()) entry.Id = building->BuildingId;
        if (building->ResourceReserve.ResourceValue > 0)
            entry.LootableResourceReserve = building->ResourceReserve;
        // Without a time the building is inactive, and one whose time is exactly `now` is not
        // active yet.
        entry.IsActive = building->ActiveAt && *building->ActiveAt < now;
        entry.CurrentHealth = building->CurrentHealth;
        entry.SpecialDefenseEndAt = building->SpecialDefenseEndAt;
    }
    return entries;
}

OrderedMap<ParcelBuildingTypeEnum, BattleBuildingStats>
GetBuildingStats(const std::vector<Ref<ParcelBuilding>>& buildings,
                 const OrderedMap<ParcelBuildingTypeEnum, BattleBuff>& buildingBuffs) {
    OrderedMap<ParcelBuildingTypeEnum, BattleBuildingStats> all;
    for (const Ref<ParcelBuilding>& building : buildings) {
        // Later buildings of the same type are skipped, so three walls of levels 1, 2 and 5 give
        // one set of figures, taken from the first wall.
        if (all.Find(building->ParcelBuildingType)) continue;
        BattleBuildingStats stats;
        stats.BuildingType = building->ParcelBuildingType;
        if (const BattleBuff* buff = buildingBuffs.Find(stats.BuildingType)) stats.BuildingBattleBuff = *buff;
        stats.BuildingSize = building->BuildingSize;
        stats.BuildingHp = building->BuildingHp;
        stats.DefenseDamageDelay = building->DefenseDamageDelay;
        stats.DefenseDamageFrequency = building->DefenseDamageFrequency;
        stats.DefenseDamageValue = building->DefenseDamageValue;
        stats.DefenseSplashRadius = building->DefenseSplashRadius;
        stats.DefenseTargetRange = building->DefenseTargetRange;
        stats.DefenseInnerRadius = building->DefenseInnerRadius;
        stats.DefenseUnitsGenerationTimeSpans = building->DefenseUnitsGenerationTimeSpans;
        stats.SentryUnitCounts = building->SentryUnitCounts;
        stats.StorageItems = building->StorageItems;
        stats.SpellsBlocked = building->SpellsBlocked;
        // The key is read from stats while stats is being moved; that works in either order,
        // because moving leaves an enum as it was.
        all.Add(stats.BuildingType, std::move(stats));
    }
    return all;
}

} // namespace Palvo::Battle
