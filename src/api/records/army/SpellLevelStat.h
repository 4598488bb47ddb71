#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "protocol/enumerations/Army.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {

// The figures of one kind of spell at one level, which is the key under which they are kept.
struct SpellLevelStat {
    TimeSpan BaseCooldown;
    TimeSpan CooldownAdditive; // for each earlier cast in the battle
    uint32_t ArmySpace = 0;
    double BaseRange = 0;
    double BaseHealth = 0;
    BuffOperatorEnum BaseOperator{};
    double AoERange = 0;
    TimeSpan AoEDuration;
    double AoEHealth = 0;
    BuffOperatorEnum AoEOperator{};
    double AoEMovementSpeed = 0;
    double AoEAttackSpeed = 0;
    double AoEAttackPower = 0;
    uint32_t CardsRequired = 0;
    std::vector<Resource> UpgradeCost;
    std::vector<InventoryItem> CraftItemCost;
};

// The figures of every kind of spell at each level.
using SpellStatsTable = OrderedMap<SpellTypeEnum, OrderedMap<uint32_t, SpellLevelStat>>;

} // namespace Palvo::inline Api::inline Poco
