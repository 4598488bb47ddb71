#include "modules/base/buildings/kinds/GreatHallController.h"

#include "core/PromiseTimer.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/Navigator.h"

namespace Palvo {

bool GreatHallController::IsConstructionShown() const { return Record().IsUpgrading(); }

void GreatHallController::UpgradeCompleteEffect() {
    DefaultBaseBuildingController::UpgradeCompleteEffect();
    _services.Timers.Until(this, [this] { return MayCelebrate(); }).Then(this, [this] {
        _services.StateSignal.Fire(BaseViewState::LevelUp);
    });
}

// Citizens and taxes would be greeted once more on the way back, and a skin is off by then.
bool GreatHallController::MayCelebrate() const {
    const BaseViewState state = _services.StateSignal.CurrentState();
    return _services.Navigator.MayBeLedAway() && state != BaseViewState::CitizenCollection &&
           state != BaseViewState::ShowTaxCollectionAlert && state != BaseViewState::PreviewSkin;
}

} // namespace Palvo
