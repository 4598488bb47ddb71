/*
 * Reports a price that cannot be paid, with a readable message and with the kind and amount as
 * fields, so a handler need not parse the text.
 */
#pragma once

#include "api/records/inventory/Resource.h"
#include "core/Errors.h"

namespace Palvo {

struct CannotAffordResourceException : Error {
    CannotAffordResourceException(ResourceItemTypeEnum resourceType, int32_t resourceValue)
        : Error("Cannot afford " + ToString(resourceType) + " with value " + std::to_string(resourceValue)),
          ResourceType(resourceType), ResourceValue(resourceValue) {}
    // Delegates so that message and fields are built in one place.
    explicit CannotAffordResourceException(const Resource& resource)
        : CannotAffordResourceException(resource.ResourceType, resource.ResourceValue) {}

    // Being const, these fields allow the exception to be copied when thrown but not assigned.
    const ResourceItemTypeEnum ResourceType;
    const int32_t ResourceValue;
};

} // namespace Palvo
