#include "modules/map/hud/NearbyButtonViewModel.h"

#include "modules/map/MappingState.h"

namespace Palvo {

NearbyButtonViewModel::NearbyButtonViewModel(
    MappingStateSignal& mappingStateSignal,
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons)
    : _mappingStateSignal(mappingStateSignal), _alertIcon(alertIcons.Create({})) {}

AlertIconViewModel& NearbyButtonViewModel::BattleButtonAlertIcon() {
    _alertIcon->SetShowArrow(true);
    return *_alertIcon;
}

void NearbyButtonViewModel::OnNearbyButtonPressed() { _mappingStateSignal.Fire(MappingState::Nearby); }

} // namespace Palvo

#include "moc_NearbyButtonViewModel.cpp"
