#pragma once

#include "api/records/inventory/ItemTypes.h"
#include "core/DateTime.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Items.h"

namespace Palvo::inline Api::inline Poco {

// A boost of one of the player's figures, for a time.
struct ResourceBoostItem {
    ResourceItemTypeEnum ResourceType{};
    DateTime BoostEndAt;
    double BoostValue = 0;
    BuffOperatorEnum BoostOperator{};
    ItemTypeEnum SourceType{}; // what granted it

    bool IsBoostActive() const;
    double ApplyBoostToValue(double baseValue) const; // unchanged once the boost has ended
};

} // namespace Palvo::inline Api::inline Poco
