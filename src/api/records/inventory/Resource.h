#pragma once

#include "api/records/inventory/ItemTypes.h"
#include "core/DateTime.h"

#include <cstdint>

namespace Palvo::inline Api::inline Poco {

// An amount of one resource: a stock, a cost or a reward.
struct Resource {
    ResourceItemTypeEnum ResourceType{};
    int32_t ResourceValue = 0;
    int32_t ResourceMaxCapacity = 0; // of the storage, where one goes with the amount

    bool operator==(const Resource&) const = default;
};

// What a resource will be at a later time.
struct ResourceTransaction {
    ResourceItemTypeEnum ResourceType{};
    int32_t ResourceValue = 0;
    int32_t MaxCapacityValue = 0;
    DateTime AvailableAt;
};

} // namespace Palvo::inline Api::inline Poco
