#include "modules/base/editing/panel/AdBoostConfirmationViewModel.h"

#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/shop/IAdProvider.h"

namespace Palvo {

AdBoostConfirmationViewModel::AdBoostConfirmationViewModel(BaseViewStateSignal& stateSignal, IAdProvider& ads)
    : _stateSignal(stateSignal) {
    ads.Boosts.Show(this, [this](bool isWatching) { SetIsWatching(isWatching); });
    stateSignal.Subscribe(this, [this](BaseViewState state) {
        if (state == BaseViewState::BuildMenu || state == BaseViewState::EditingBase) _cameFrom = state;
    });
}

void AdBoostConfirmationViewModel::OnOpened() { AttributionEvents::Log("AdBoostOffered"); }

void AdBoostConfirmationViewModel::OnClickConfirmation() {
    AttributionEvents::Log("AdBoostConfirmed");
    const auto resource = ResourceItemTypeEnum(GetResource());
    if (resource != ResourceItemTypeEnum::None)
        RaiseLogged("EditBuildingViewModel.OnAdBoostButtonPressed()", OnAdBoostButtonClickedEvent, resource);
}

void AdBoostConfirmationViewModel::OnClickCancel() { _stateSignal.Fire(_cameFrom); }

} // namespace Palvo

#include "moc_AdBoostConfirmationViewModel.cpp"
