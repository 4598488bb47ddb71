#include "modules/base/overlays/bubbles/CharmoryResearchBubbleViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

CharmoryResearchBubbleViewModel::CharmoryResearchBubbleViewModel(const Needs& needs)
    : BuildingBubbleViewModel(needs.Bubble), _stateSignal(needs.StateSignal), _alertIcons(needs.AlertIcons),
      _icon(needs.IconFactory.Create(
          {AlertTypeEnum::LabResearchAvailable, AlertTypeEnum::LabResearchComplete})) {
    _icon->PropertyChanged.Subscribe(this, [this](ViewModel&, const std::string& name) {
        if (name == "ActiveAlerts") OnAlertsChanged();
    });
    OnAlertsChanged();
}

void CharmoryResearchBubbleViewModel::OnAlertsChanged() {
    _alertIcons.CheckActiveAlertIcons({AlertTypeEnum::LabResearchComplete})
        .Catch(this, [](const std::exception&) { return 0; })
        .Then(this, [this](int32_t count) { SetIsCompletedResearch(count > 0); });
    Watch();
}

bool CharmoryResearchBubbleViewModel::IsDue() const { return _icon->GetIsActive(); }

void CharmoryResearchBubbleViewModel::OnBubbleButtonPressed() { _stateSignal.Fire(BaseViewState::Charmory); }

CharmRankViewModel::CharmRankViewModel(WorldOverlays& overlays, BattleEnterSignal& battleEnter)
    : WorldOverlayViewModel(overlays) {
    battleEnter.Subscribe(this, [this] { SetIsFadedOut(true); });
}

} // namespace Palvo

#include "moc_CharmoryResearchBubbleViewModel.cpp"
