/*
 * Picks one number out of a village's capture costs, looking at the first cost entry alone.
 */
#include "api/records/map/MapEntity.h"

namespace Palvo::inline Api::inline Poco {

uint32_t MapEntity::VillageCaptureSingleItemCost() const {
    if (VillageCaptureCosts.empty()) return 0;
    const VillageCaptureCostItem& cost = VillageCaptureCosts.front();
    // Items win over resources: 3 items beside 500 of a resource give 3.
    if (!cost.ItemCost.empty()) return cost.ItemCost[0].Count;
    return cost.ResourceCost.empty() ? 0 : uint32_t(cost.ResourceCost[0].ResourceValue);
}

} // namespace Palvo::inline Api::inline Poco
