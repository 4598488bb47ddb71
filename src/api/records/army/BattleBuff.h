#pragma once

#include "core/OrderedMap.h"
#include "protocol/enumerations/Army.h"

namespace Palvo::inline Api::inline Poco {

// The buffs of one kind of building or troop. One counts only if BuffType names it, and how it applies.
struct BattleBuff {
    double HealthBuff = 0;
    double AttackBuff = 0;
    double HitSpeedBuff = 0;
    double SpeedBuff = 0;
    OrderedMap<BuffTypeEnum, BuffOperatorEnum> BuffType;
};

} // namespace Palvo::inline Api::inline Poco
