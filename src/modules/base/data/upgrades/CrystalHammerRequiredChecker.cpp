/*
 * Decides whether the crystal hammer has to be explained for the building chosen in the upgrade
 * provider. A missing building or a next level without a hammer rejects the promise; otherwise the
 * number of active alerts for the explanation decides.
 */
#include "modules/base/data/upgrades/CrystalHammerRequiredChecker.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/Lists.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

Promise<bool> CrystalHammerRequiredChecker::CheckMiniTutorialAlert() {
    const Ref<ParcelBuilding> building = _upgradeProvider.BuildingToUpgrade();
    if (!building)
        return Promise<bool>::Rejected(Error("Check Mini Tutorial Alert: Building to Upgrade null"));
    // Requirements are kept under the level to be reached, so a building at level 1 is looked up
    // under 2.
    const auto* items = building->RequiredItems.Find(building->BuildingLevel + 1);
    if (!items || !FindBy(*items, &InventoryItem::ItemType, InventoryItemTypeEnum::CrystalHammer))
        return Promise<bool>::Rejected(
            Error("Check Mini Tutorial Alert: Building to Upgrade try get failed"));
    return _alertIconService.CheckActiveAlertIcons({AlertTypeEnum::MaterialRequirementsMiniTutorial})
        .Then(this, [](int32_t count) { return count > 0; });
}

} // namespace Palvo
