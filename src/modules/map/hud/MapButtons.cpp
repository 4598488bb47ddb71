#include "modules/map/hud/MapButtons.h"

#include "protocol/enumerations/Notifications.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

namespace Palvo {

EmpireButtonViewModel::EmpireButtonViewModel(
    MappingStateSignal& signal, const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons)
    : MapButtonViewModel(signal, MappingState::EmpiresView, 7, "crown", "gold", "Empire"),
      _alertIcon(alertIcons.Create({AlertTypeEnum::EmpireChatUpdated, AlertTypeEnum::EmpireScoutUpdated,
                                    AlertTypeEnum::PendingEmpireRequests, AlertTypeEnum::EmpireEventActive,
                                    AlertTypeEnum::EmpireEventUpcoming, AlertTypeEnum::EmpireRevoltActive})) {
    SetIsShown(false);
    SetAlertIcon(_alertIcon.get());
}

EventsButtonViewModel::EventsButtonViewModel(
    MappingStateSignal& signal, IPlayerBaseInfoProvider& bases,
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons)
    : MapButtonViewModel(signal, MappingState::Events, 5, "ringing-bell", "map", "Events"),
      _alertIcon(alertIcons.Create({AlertTypeEnum::EventsListUpdated})) {
    SetAlertIcon(_alertIcon.get());
    SetIsShown(false);
    bases.HasBase().Then(this, [this](bool hasBase) { SetIsShown(hasBase); });
    bases.OnBaseCreated.Subscribe(this, [this] { SetIsShown(true); });
}

} // namespace Palvo

#include "moc_MapButtons.cpp"
