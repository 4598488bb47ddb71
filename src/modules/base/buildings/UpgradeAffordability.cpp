#include "modules/base/buildings/UpgradeAffordability.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/data/upgrades/PlannedUpgrade.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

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
                  const UpgradeCost cost = CalculateBuildingCost({building});
                  if (cost.IsEmpty()) return no(); // there is no next level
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
