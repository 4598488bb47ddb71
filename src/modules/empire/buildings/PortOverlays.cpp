#include "modules/empire/buildings/PortOverlays.h"

#include "modules/empire/EmpireCityState.h"
#include "modules/empire/buildings/ImperialBuildingServices.h"
#include "protocol/enumerations/Notifications.h"

namespace Palvo {

BattleStarShipmentBubbleViewModel::BattleStarShipmentBubbleViewModel(ImperialBuildingServices& services)
    : WorldOverlayViewModel(services.Overlays), _state(services.State),
      _alertIcon(services.AlertIcons.Create({AlertTypeEnum::EmpireStarShipmentClaimable})) {
    services.State.Subscribe(
        this, [this](EmpireCityState state) { SetIsFadedOut(state != EmpireCityState::Default); });
}

void BattleStarShipmentBubbleViewModel::OnBubbleButtonPressed() {
    _state.Fire(EmpireCityState::BattleStarShipments);
}

} // namespace Palvo

#include "moc_PortOverlays.cpp"
