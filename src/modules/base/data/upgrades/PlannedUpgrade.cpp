/*
 * Sums what the next level of several buildings costs, and tells their levels and whether work is
 * going on. CalculateBuildingCost keeps resources and items apart, and Total() joins them into one
 * list.
 */
#include "modules/base/data/upgrades/PlannedUpgrade.h"

#include "api/records/base/ParcelBuilding.h"
#include "stores/Lists.h"

#include <algorithm>

namespace Palvo {
namespace {

// Adds costs to sum, merging by kind: 5 and then 7 of one kind become a single entry of 12. A null
// list, from a level without an entry, adds nothing. The pointer into sum is looked up anew for
// each cost, because emplace_back may move the entries.
template <class T, class Kind, class Amount>
void Add(std::vector<T>& sum, const std::vector<T>* costs, Kind T::*kind, Amount T::*amount) {
    if (!costs) return;
    for (const T& cost : *costs) {
        T* present = FindBy(sum, kind, cost.*kind);
        if (!present) {
            present = &sum.emplace_back();
            present->*kind = cost.*kind;
        }
        present->*amount += cost.*amount;
    }
}

} // namespace

UpgradeCost CalculateBuildingCost(const std::vector<Ref<ParcelBuilding>>& buildings) {
    UpgradeCost cost;
    for (const Ref<ParcelBuilding>& building : buildings) {
        const uint32_t next = building->BuildingLevel + 1;
        Add(cost.Resources, building->BuildCost.Find(next), &Resource::ResourceType,
            &Resource::ResourceValue);
        Add(cost.Items, building->RequiredItems.Find(next), &InventoryItem::ItemType, &InventoryItem::Count);
    }
    return cost;
}

// Follows the order of Buildings, so two results can be compared place by place while that list
// stays the same.
std::vector<uint32_t> PlannedUpgrade::LevelsNow() const {
    std::vector<uint32_t> levels;
    for (const Ref<ParcelBuilding>& building : Buildings) levels.push_back(building->BuildingLevel);
    return levels;
}

// Asks the buildings in Chosen, not those in Buildings, and is false when none are chosen.
bool PlannedUpgrade::IsUnderWay() const {
    return std::ranges::any_of(Chosen, [](const auto& building) { return !building->IsDoneBuilding(); });
}

std::vector<Resource> UpgradeCost::Total() const {
    std::vector<Resource> total = Resources;
    // Items are appended with the number of their type taken over as a resource type. They are not
    // merged with a resource of the same type.
    for (const InventoryItem& item : Items)
        total.push_back({ResourceItemTypeEnum(item.ItemType), int32_t(item.Count)});
    return total;
}

} // namespace Palvo
