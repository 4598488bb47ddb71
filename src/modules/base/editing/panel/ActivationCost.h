#pragma once

#include "api/records/base/ParcelBuilding.h"

namespace Palvo {

// What waking a building costs: at least one resource, perhaps none of it.
inline std::vector<Resource> ActivationCostOf(const ParcelBuilding& building) {
    const std::vector<Resource>* cost = building.ActivationCost.Find(building.BuildingLevel);
    return cost && !cost->empty() ? *cost : std::vector{Resource{ResourceItemTypeEnum::Gold}};
}

} // namespace Palvo
