#include "modules/map/notices/MapNotices.h"

#include "modules/map/MappingState.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

void MapNoticeViewModel::OnConfirmClick() {
    if (!_alerts.empty()) _alertIconService.DismissAlertIcons(_alerts);
    _mappingStateSignal.Fire(Next());
}

MappingState MapNoticeViewModel::Next() const { return MappingState::Default; }

OutpostUnlockedPopupViewModel::OutpostUnlockedPopupViewModel(MappingStateSignal& mappingStateSignal,
                                                             IAlertIconService& alertIconService)
    : MapNoticeViewModel(mappingStateSignal, alertIconService, {AlertTypeEnum::BuildOutpostsMiniTutorial},
                         "OutpostsUnlocked", "tower-flag", "magic") {}

EmpireUnlockedPopupViewModel::EmpireUnlockedPopupViewModel(MappingStateSignal& mappingStateSignal,
                                                           IAlertIconService& alertIconService)
    : MapNoticeViewModel(mappingStateSignal, alertIconService, {AlertTypeEnum::JoinEmpiresMiniTutorial},
                         "EmpiresUnlocked", "crown", "gold") {}

UpgradedReachPopupViewModel::UpgradedReachPopupViewModel(MappingStateSignal& mappingStateSignal,
                                                         IAlertIconService& alertIconService)
    : MapNoticeViewModel(mappingStateSignal, alertIconService, {AlertTypeEnum::PlayableRadiusIncrease},
                         "UpgradedReach", "compass", "map") {}

CallingCardReceivedViewModel::CallingCardReceivedViewModel(MappingStateSignal& mappingStateSignal,
                                                           IAlertIconService& alertIconService)
    : MapNoticeViewModel(mappingStateSignal, alertIconService, {}, "CallingCardReceived", "card-draw",
                         "magic") {}

MappingState CallingCardReceivedViewModel::Next() const { return MappingState::TutorialDynamic; }

} // namespace Palvo

#include "moc_MapNotices.cpp"
