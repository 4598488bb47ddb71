#include "modules/map/hud/MapButtons.h"

#include "protocol/enumerations/Notifications.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

namespace Palvo {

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
