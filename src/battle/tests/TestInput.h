/*
 * Describes a battle in code and runs it in fixed steps. The helpers fill the statistics of level
 * 1 and the lists of buildings, troops and spells; Create then hands the whole input to the
 * factory, so they have to be called before it. Statistics are kept by type, not by entry.
 */
#pragma once

#include "battle/BattleFactory.h"

#include <string>

namespace Palvo::Battle {

constexpr float Step = 1 / 60.0f; // one call of Tick with it makes one step

// A small battle, written down in few words. All statistics are of level 1.
struct TestInput : BattleInput {
    Battle::BattleBuildingStats& Stats(ParcelBuildingTypeEnum type) { return BattleBuildingStats[type]; }

    BattleBuildingEntry& AddBuilding(ParcelBuildingTypeEnum type, GridPosition tile, uint32_t hp = 100,
                                     uint32_t size = 2) {
        // Size and health belong to the type, so a second building of the same type overwrites the
        // values given with the first.
        Stats(type).BuildingSize = size;
        Stats(type).BuildingHp.Set(1, hp);
        BattleBuildingEntry entry{.BuildingType = type, .BuildingLevel = 1, .GridPosition = tile};
        // The count before insertion serves as the id: "0" for the first building, "1" for the
        // second.
        entry.Id = std::to_string(BattleBuildingEntries.size());
        return BattleBuildingEntries.emplace_back(entry);
    }
    // A building that defends, as soon as its range is set.
    BattleBuildingEntry& AddDefense(ParcelBuildingTypeEnum type, GridPosition tile, float range) {
        Stats(type).DefenseTargetRange.Set(1, range);
        return AddBuilding(type, tile);
    }
    TroopUnit& Stats(TroopTypeEnum type) {
        TroopUnit& troop = TroopStats[type][1];
        troop.TroopType = type;
        if (troop.DamageClassTypes.empty()) troop.DamageClassTypes = {DamageClassTypeEnum::Hit};
        return troop;
    }
    void Deploy(TroopTypeEnum type, float time, Cell cell, std::string id = "unit") {
        UnitsAddedDuringBattle.push_back({type, 1, time, cell, std::move(id)});
        ++TotalAvailableTroopCount;
    }
    void Cast(SpellTypeEnum type, float time, Cell cell, const SpellLevelStat& stat) {
        // A later cast of the same type replaces this statistic for the earlier one too.
        SpellLevelStats[type][1] = stat;
        SpellCurrentLevels.Set(type, 1);
        SpellsAddedDuringBattle.push_back({type, time, cell});
    }

    std::unique_ptr<SimpleBattle> Create() const {
        return BattleFactory::CreateBattle(*this, DateTime(2020, 1, 1));
    }
};

inline void TickSteps(SimpleBattle& battle, int steps) {
    for (int i = 0; i < steps; ++i) battle.Tick(Step);
}

} // namespace Palvo::Battle
