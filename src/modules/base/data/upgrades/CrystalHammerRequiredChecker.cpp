#include "modules/base/data/upgrades/CrystalHammerRequiredChecker.h"

#include "api/records/ParcelBuilding.h"
#include "bridges/Lists.h"
#include "bridges/contracts/IAlertIconService.h"
#include "core/Errors.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "protocol/enumerations/Notifications.h"

namespace Palvo {

Promise<bool> CrystalHammerRequiredChecker::CheckMiniTutorialAlert() {
    const Ref<ParcelBuilding> building = _upgradeProvider.BuildingToUpgrade();
    if (!building)
        return Promise<bool>::Rejected(Error("Check Mini Tutorial Alert: Building to Upgrade null"));
    const auto* items = building->RequiredItems.Find(building->BuildingLevel + 1);
    if (!items || !FindBy(*items, &InventoryItem::ItemType, InventoryItemTypeEnum::CrystalHammer))
        return Promise<bool>::Rejected(
            Error("Check Mini Tutorial Alert: Building to Upgrade try get failed"));
    return _alertIconService.CheckActiveAlertIcons({AlertTypeEnum::MaterialRequirementsMiniTutorial})
        .Then(this, [](int32_t count) { return count > 0; });
}

} // namespace Palvo
