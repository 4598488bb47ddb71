#pragma once

#include "core/Enumeration.h"

namespace Palvo {

ENUMERATION(SummonedBuildingType, Base = 0, Outpost = 1, CardDealer = 2, MovedBase = 3, OutlawTrader = 4)

} // namespace Palvo
