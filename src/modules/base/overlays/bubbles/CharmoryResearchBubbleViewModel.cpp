#include "modules/base/overlays/bubbles/CharmoryResearchBubbleViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

CharmoryResearchBubbleViewModel::CharmoryResearchBubbleViewModel(const Needs& needs)
    : BuildingBubbleViewModel(needs.Bubble,
                              {AlertTypeEnum::LabResearchAvailable, AlertTypeEnum::LabResearchComplete}),
      _stateSignal(needs.StateSignal), _alertIcons(needs.AlertIcons) {
    OnAlertsChanged();
}

void CharmoryResearchBubbleViewModel::OnAlertsChanged() {
    _alertIcons.CheckActiveAlertIcons({AlertTypeEnum::LabResearchComplete})
        .Catch(this, [](const std::exception&) { return 0; })
        .Then(this, [this](int32_t count) { SetIsCompletedResearch(count > 0); });
    Watch();
}

void CharmoryResearchBubbleViewModel::OnBubbleButtonPressed() { _stateSignal.Fire(BaseViewState::Charmory); }

CharmRankViewModel::CharmRankViewModel(WorldOverlays& overlays, BattleEnterSignal& battleEnter)
    : WorldOverlayViewModel(overlays) {
    battleEnter.Subscribe(this, [this] { SetIsFadedOut(true); });
}

} // namespace Palvo

#include "moc_CharmoryResearchBubbleViewModel.cpp"
