#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/PromiseTimer.h"
#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

BuildingBubbleViewModel::BuildingBubbleViewModel(const Basics& basics, std::vector<AlertTypeEnum> alertTypes)
    : WorldOverlayViewModel(basics.Overlays), _timers(basics.Timers),
      _alertIcon(basics.AlertIcons.Create(std::move(alertTypes))) {
    SetAlertIconViewModel(_alertIcon.get());
    _alertIcon->PropertyChanged.Subscribe(this, [this](ViewModel&, const std::string& name) {
        if (name == "ActiveAlerts") OnAlertsChanged();
    });
    basics.Toggle.Subscribe(this, [this](bool fadeOut) { SetIsFadedOut(fadeOut); });
    basics.Hide.Subscribe(this, [this](const Ref<ParcelBuilding>& building) {
        if (_building && building->BuildingId == _building->BuildingId) Setup(building);
    });
}

void BuildingBubbleViewModel::Setup(const Ref<ParcelBuilding>& building) {
    _building = building;
    Watch();
}

bool BuildingBubbleViewModel::IsReady() const { return _building && _building->IsDoneBuilding() && IsDue(); }

void BuildingBubbleViewModel::Watch() {
    _waiting.Renew();
    SetIsActive(IsReady());
    if (!GetIsActive())
        _timers.Until(&_waiting, [this] { return IsReady(); }).Then(&_waiting, [this] { SetIsActive(true); });
}

} // namespace Palvo

#include "moc_BuildingBubbleViewModel.cpp"
