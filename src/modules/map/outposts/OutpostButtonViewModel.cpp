#include "modules/map/outposts/OutpostButtonViewModel.h"

#include "protocol/enumerations/Notifications.h"
#include "stores/map/IOutpostService.h"

namespace Palvo {

OutpostButtonViewModel::OutpostButtonViewModel(
    MappingStateSignal& signal, IOutpostService& outposts,
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons)
    : MapButtonViewModel(signal, MappingState::Outposts, 6, "tower-flag", "magic", "Outposts"),
      _alertIcon(alertIcons.Create({AlertTypeEnum::OutpostCompleted})) {
    SetAlertIcon(_alertIcon.get());
    SetIsShown(false);
    outposts.GetIsOutpostsUnlocked().Then(this, [this](bool isUnlocked) { SetIsShown(isUnlocked); });
    outposts.OnOutpostsUnlocked.Subscribe(this, [this] { SetIsShown(true); });
}

} // namespace Palvo

#include "moc_OutpostButtonViewModel.cpp"
