#include "modules/base/army/TrainingGroundUpgradeBubbleViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

TrainingGroundUpgradeBubbleViewModel::TrainingGroundUpgradeBubbleViewModel(const Needs& needs)
    : BuildingBubbleViewModel(needs.Bubble), _stateSignal(needs.StateSignal),
      _alertIconService(needs.AlertIconService),
      _alertIcon(needs.AlertIcons.Create({AlertTypeEnum::TroopUpgradeAvailable})) {
    _alertIcon->PropertyChanged.Subscribe(this, [this](ViewModel&, const std::string& property) {
        if (property == "IsActive") Watch();
    });
}

void TrainingGroundUpgradeBubbleViewModel::OnBubbleButtonPressed() {
    _stateSignal.Fire(BaseViewState::TrainingGround);
    _alertIconService.DismissAlertIcons({AlertTypeEnum::TroopUpgradeAvailable});
}

} // namespace Palvo

#include "moc_TrainingGroundUpgradeBubbleViewModel.cpp"
