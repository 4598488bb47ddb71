#include "modules/map/hud/MapButtons.h"

#include "protocol/enumerations/Notifications.h"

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

} // namespace Palvo

#include "moc_MapButtons.cpp"
