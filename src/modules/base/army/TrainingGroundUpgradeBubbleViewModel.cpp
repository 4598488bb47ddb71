#include "modules/base/army/TrainingGroundUpgradeBubbleViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

TrainingGroundUpgradeBubbleViewModel::TrainingGroundUpgradeBubbleViewModel(const Needs& needs)
    : BuildingBubbleViewModel(needs.Bubble, {AlertTypeEnum::TroopUpgradeAvailable}),
      _stateSignal(needs.StateSignal), _alertIconService(needs.AlertIconService) {}

void TrainingGroundUpgradeBubbleViewModel::OnBubbleButtonPressed() {
    _stateSignal.Fire(BaseViewState::TrainingGround);
    _alertIconService.DismissAlertIcons({AlertTypeEnum::TroopUpgradeAvailable});
}

} // namespace Palvo

#include "moc_TrainingGroundUpgradeBubbleViewModel.cpp"
