#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/Ref.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

// What a building or a row of walls costs on its way to the next level. Each kind stands there once.
struct UpgradeCost {
    std::vector<Resource> Resources;
    std::vector<InventoryItem> Items;

    bool IsEmpty() const { return Resources.empty() && Items.empty(); }
    std::vector<Resource> Total() const; // with the items as if they were resources
};
UpgradeCost CalculateBuildingCost(const std::vector<Ref<ParcelBuilding>>& buildings);

// What the player may upgrade.
struct PlannedUpgrade {
    std::vector<Ref<ParcelBuilding>> Chosen;    // a building, or a row of walls
    std::vector<Ref<ParcelBuilding>> Buildings; // those of them that can be upgraded
    UpgradeCost Cost;
    std::vector<uint32_t> Levels; // from which they rise at this cost

    std::vector<uint32_t> LevelsNow() const;
    bool IsRow() const { return Chosen.size() > 1; }
    bool IsUnderWay() const; // of one of them
};

} // namespace Palvo
