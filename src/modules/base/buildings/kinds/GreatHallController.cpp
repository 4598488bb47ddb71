#include "modules/base/buildings/kinds/GreatHallController.h"

#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

bool GreatHallController::IsConstructionShown() const { return Record().IsUpgrading(); }

void GreatHallController::UpgradeCompleteEffect() {
    DefaultBaseBuildingController::UpgradeCompleteEffect();
    const BaseViewState current = _services.StateSignal.CurrentState();
    if (current == BaseViewState::ShopLootCrate || current == BaseViewState::ObjectiveLootCrate)
        FinishedUpgrading = true;
    else
        _services.StateSignal.Fire(BaseViewState::LevelUp);
}

} // namespace Palvo
