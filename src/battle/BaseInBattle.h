#pragma once

#include "battle/BattleInput.h"
#include "core/Ref.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

// What the buildings of a base are in a battle. Whoever attacks and whoever judges the attack both ask here.
namespace Palvo::Battle {

// `now` decides which of them are under construction, and which are active. What earlier attacks have
// destroyed is left out: its ground is free.
std::vector<BattleBuildingEntry> GetBattleBuildingEntries(const std::vector<Ref<ParcelBuilding>>& buildings,
                                                          DateTime now);
// The figures of each kind, of its first building.
OrderedMap<ParcelBuildingTypeEnum, BattleBuildingStats>
GetBuildingStats(const std::vector<Ref<ParcelBuilding>>& buildings,
                 const OrderedMap<ParcelBuildingTypeEnum, BattleBuff>& buildingBuffs);

} // namespace Palvo::Battle
