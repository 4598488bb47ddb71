#pragma once

#include "api/records/army/Army.h"
#include "core/Owner.h"

namespace Palvo {

class IArmyProvider;
class IPushNotificationService;
class ISettings;

// Reminds the player when the last recruit is ready, unless that is soon.
class BarracksTroopTrainingCompletePushNotificationSetup final : private Owner {
public:
    BarracksTroopTrainingCompletePushNotificationSetup(IArmyProvider& armyProvider,
                                                       IPushNotificationService& pushNotificationService,
                                                       ISettings& settings);

private:
    void OnRecruitingBarrackUnitsChanged(const std::vector<Ref<BarrackUnit>>& units);
    void Remember(DateTime completionTime);

    IPushNotificationService& _pushNotificationService;
    ISettings& _settings;
    DateTime _lastWantedCompletionTime;
};

} // namespace Palvo
