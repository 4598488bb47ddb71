#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <utility>
#include <vector>

namespace Palvo::inline Api::inline Poco {

// The kind and the amount that stand for all of a reward: of its first resource, else of its first item.
inline std::pair<ItemTypeEnum, int32_t> FirstReward(const std::vector<Resource>& resources,
                                                    const std::vector<InventoryItem>& items) {
    if (!resources.empty()) return {ItemTypeEnum(resources[0].ResourceType), resources[0].ResourceValue};
    if (!items.empty()) return {ItemTypeEnum(items[0].ItemType), int32_t(items[0].Count)};
    return {ItemTypeEnum::None, 0};
}

} // namespace Palvo::inline Api::inline Poco
