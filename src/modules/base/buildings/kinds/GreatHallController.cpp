#include "modules/base/buildings/kinds/GreatHallController.h"

#include "core/PromiseTimer.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/contracts/BaseViewSignals.h"

#include <utility>

namespace Palvo {

bool GreatHallController::IsConstructionShown() const { return Record().IsUpgrading(); }

void GreatHallController::UpgradeCompleteEffect() {
    DefaultBaseBuildingController::UpgradeCompleteEffect();
    _finishedUpgrading = true;
    OnBaseViewState(_services.StateSignal.CurrentState());
}

void GreatHallController::OnBaseViewState(BaseViewState state) {
    DefaultBaseBuildingController::OnBaseViewState(state);
    // Citizens and taxes would be greeted once more on the way back.
    const bool isCelebrating = IsChestOpen(state) || state == BaseViewState::CitizenCollection ||
                               state == BaseViewState::ShowTaxCollectionAlert;
    if (isCelebrating || !std::exchange(_finishedUpgrading, false)) return;
    // In the next frame: the screen that follows is only just opening.
    _services.Timers.Until(this, [] { return true; }).Then(this, [this] {
        _services.StateSignal.Fire(BaseViewState::LevelUp);
    });
}

} // namespace Palvo
