#pragma once

#include "world/Catalogue.h"

#include <vector>

// What troops and spells cost, last and can do.
namespace LocalServer {

constexpr uint32_t HighestTroopLevel = TroopLevelCap(HighestLevel);
constexpr uint32_t MostBarracks = 4; // that make training quicker

// Those that players train, in the order in which the great hall brings their cards.
const std::vector<TroopTypeEnum>& PlayersTroops();
const std::vector<SpellTypeEnum>& PlayersSpells();

// Without a kind if there is no such troop or level.
TroopUnitProto TroopStatsOf(TroopTypeEnum type, uint32_t level);
SpellLevelStatProto SpellStatsOf(SpellTypeEnum type, uint32_t level);
TroopUnitProto PetStatsOf(uint32_t level);

map<u32, map<u32, optional<TroopUnitProto>>> AllTroopStats(); // the pet's and the sentries' as well
map<u32, map<u32, optional<SpellLevelStatProto>>> AllSpellStats();

} // namespace LocalServer
