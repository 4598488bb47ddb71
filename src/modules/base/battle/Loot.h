#pragma once

#include "core/OrderedMap.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>

namespace Palvo::Battle {
class IBattle;
}

namespace Palvo {

// All that the attacker has got so far: from the stores, and from what lay in the buildings that make it.
OrderedMap<ItemTypeEnum, int32_t> TakenLoot(const Battle::IBattle& battle);

} // namespace Palvo
