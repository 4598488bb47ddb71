#include "modules/base/buildings/UpgradeAffordability.h"

#include "api/records/base/ParcelBuilding.h"
#include "api/records/inventory/InventoryItem.h"
#include "core/Log.h"
#include "foundation/contracts/ITutorialService.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>

namespace Palvo {
namespace {

// Adds what stands for the same kind together.
template <class T, class Kind, class Amount>
std::vector<T> Merged(const std::vector<T>* costs, Kind T::*kind, Amount T::*amount) {
    std::vector<T> merged;
    if (!costs) return merged;
    for (const T& cost : *costs) {
        const auto same = std::find_if(merged.begin(), merged.end(),
                                       [&](const T& other) { return other.*kind == cost.*kind; });
        if (same != merged.end()) {
            (*same).*amount += cost.*amount;
            continue;
        }
        T first;
        first.*kind = cost.*kind;
        first.*amount = cost.*amount;
        merged.push_back(first);
    }
    return merged;
}

} // namespace

UpgradeAffordability::Cost UpgradeAffordability::CalculateBuildingCost(const ParcelBuilding& building) {
    const uint32_t next = building.BuildingLevel + 1;
    return {Merged(building.BuildCost.Find(next), &Resource::ResourceType, &Resource::ResourceValue),
            Merged(building.RequiredItems.Find(next), &InventoryItem::ItemType, &InventoryItem::Count)};
}

Promise<bool> UpgradeAffordability::CanUpgrade(const Ref<ParcelBuilding>& building) {
    const auto no = [] { return Promise<bool>::Resolved(false); };
    if (building->IsConstructingFirstLevel() || building->IsUpgrading() || _tutorialService.IsInTutorial())
        return no();
    return _greatHallProvider.GetGreatHallLevel()
        .Then(this,
              [this, building, no](uint32_t greatHallLevel) {
                  const uint32_t* required =
                      building->UpgradeGHLevelRequired.Find(building->BuildingLevel + 1);
                  if (required && greatHallLevel < *required) return no();
                  const Cost cost = CalculateBuildingCost(*building);
                  if (cost.Resources.empty() && cost.Items.empty()) return no(); // there is no next level
                  return All<bool>({_playerInventory.CanAfford(cost.Resources),
                                    _playerInventory.CanAfford(cost.Items)})
                      .Then(this, [](const std::vector<bool>& answers) { return answers[0] && answers[1]; });
              })
        .Catch(this, [](const std::exception&) { return false; });
}

void UpgradeAffordability::OnChange(Owner* owner, const std::string& className, std::function<void()> judge) {
    const auto as = [&](const char* reason) {
        return [judge, name = className + "." + reason] {
            try {
                judge();
            } catch (const std::exception& error) {
                Log::Exception(error, name);
            }
        };
    };
    _playerInventory.OnResourceItemsChanged.Subscribe(owner, as("PlayerResourcesChanged"));
    _playerInventory.OnInventoryItemsChanged.Subscribe(owner, as("PlayerInventoryChanged"));
    _greatHallProvider.OnGreatHallLevelChanged.Subscribe(owner, as("PlayerGreatHallLevelChanged"));
    _tutorialService.OnTutorialFinished.Subscribe(owner, as("TutorialFinished"));
}

} // namespace Palvo
