#pragma once

#include "api/records/base/ParcelBuilding.h"
#include "core/Container.h"
#include "modules/base/contracts/IConstructionService.h"

#include <algorithm>

namespace Palvo {

// The figure of the lowest level; none if there is no level.
template <class T> const T* LowestIn(const ByLevel<T>& table) {
    const auto lowest = std::min_element(table.begin(), table.end(),
                                         [](const auto& a, const auto& b) { return a.first < b.first; });
    return lowest == table.end() ? nullptr : &lowest->second;
}

// What a new building costs. Each further builder's hut has a price of its own.
inline std::vector<Resource> BuildCostOf(const ParcelBuilding& building,
                                         const Lazy<IConstructionService>& builders) {
    const std::vector<Resource>* cost = building.ParcelBuildingType == ParcelBuildingTypeEnum::BuilderHut
                                            ? building.BuildCost.Find(builders->MaxConstructionCount() + 1)
                                            : LowestIn(building.BuildCost);
    return cost ? *cost : std::vector<Resource>();
}

} // namespace Palvo
