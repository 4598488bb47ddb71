#include "modules/outside/notifications/RecruitmentReminder.h"

#include "foundation/PalvoTime.h"
#include "foundation/contracts/IPushNotificationService.h"
#include "foundation/contracts/ISettings.h"
#include "stores/army/IArmyProvider.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr auto RecruitsReady = LocalPushNotificationType::BarracksTrainingCompletePushNotification;
const TimeSpan Soon = TimeSpan::FromMinutes(3);

} // namespace

BarracksTroopTrainingCompletePushNotificationSetup::BarracksTroopTrainingCompletePushNotificationSetup(
    IArmyProvider& armyProvider, IPushNotificationService& pushNotificationService, ISettings& settings)
    : _pushNotificationService(pushNotificationService), _settings(settings),
      _lastWantedCompletionTime(settings.LastWantedTroopRecruitCompletionTime()) {
    armyProvider.OnRecruitingBarrackUnitsChanged.Subscribe(
        this, [this](const IArmyProvider::BarrackUnits& units) { OnRecruitingBarrackUnitsChanged(units); });
}

void BarracksTroopTrainingCompletePushNotificationSetup::OnRecruitingBarrackUnitsChanged(
    const IArmyProvider::BarrackUnits& units) {
    const DateTime now = PalvoTime::UtcNow();
    DateTime ready;
    for (const Ref<BarrackUnit>& unit : units) ready = std::max(ready, unit->AvailableAfter);
    const bool wasWanted = _lastWantedCompletionTime > now;
    if (ready <= now) { // also without any recruits, and when they were sped up
        _pushNotificationService.CancelLocalPushNotification(RecruitsReady);
        if (!units.empty()) Remember(ready);
    } else if (ready > now + Soon || wasWanted) {
        Remember(ready);
        _pushNotificationService.CancelLocalPushNotification(RecruitsReady);
        _pushNotificationService.CreateLocalPushNotification(RecruitsReady, ready - now);
    }
}

void BarracksTroopTrainingCompletePushNotificationSetup::Remember(DateTime completionTime) {
    _lastWantedCompletionTime = completionTime;
    _settings.SetLastWantedTroopRecruitCompletionTime(completionTime);
}

} // namespace Palvo
