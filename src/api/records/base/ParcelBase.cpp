/*
 * Copies a base member by member, so pointers in its collections stay shared, while ScoutRetrieve
 * gets its own clone.
 */
#include "api/records/base/ParcelBase.h"

#include "api/records/army/Battle.h"

namespace Palvo::inline Api::inline Poco {

Ref<ParcelBase> ParcelBase::DeepClone() const {
    const auto clone = std::make_shared<ParcelBase>(*this);
    if (ScoutRetrieve) clone->ScoutRetrieve = ScoutRetrieve->DeepClone();
    return clone;
}

} // namespace Palvo::inline Api::inline Poco
