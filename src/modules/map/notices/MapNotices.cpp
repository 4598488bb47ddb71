#include "modules/map/notices/MapNotices.h"

#include "modules/contracts/MappingState.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

void MapNoticeViewModel::OnConfirmClick() {
    _alertIconService.DismissAlertIcons({_alert});
    _mappingStateSignal.Fire(MappingState::Default);
}

OutpostUnlockedPopupViewModel::OutpostUnlockedPopupViewModel(MappingStateSignal& mappingStateSignal,
                                                             IAlertIconService& alertIconService)
    : MapNoticeViewModel(mappingStateSignal, alertIconService, AlertTypeEnum::BuildOutpostsMiniTutorial,
                         "OutpostsUnlocked", "tower-flag", "stone") {}

EmpireUnlockedPopupViewModel::EmpireUnlockedPopupViewModel(MappingStateSignal& mappingStateSignal,
                                                           IAlertIconService& alertIconService)
    : MapNoticeViewModel(mappingStateSignal, alertIconService, AlertTypeEnum::JoinEmpiresMiniTutorial,
                         "EmpiresUnlocked", "crown", "gold") {}

UpgradedReachPopupViewModel::UpgradedReachPopupViewModel(MappingStateSignal& mappingStateSignal,
                                                         IAlertIconService& alertIconService)
    : MapNoticeViewModel(mappingStateSignal, alertIconService, AlertTypeEnum::PlayableRadiusIncrease,
                         "UpgradedReach", "compass", "map") {}

} // namespace Palvo

#include "moc_MapNotices.cpp"
