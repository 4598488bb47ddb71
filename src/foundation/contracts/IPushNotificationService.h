#pragma once

#include "core/DateTime.h"
#include "core/Enumeration.h"
#include "core/Promise.h"

namespace Palvo {

// What the device reminds the player of. It keeps one reminder of each kind, under its number.
ENUMERATION(LocalPushNotificationType, BaseBuildingFinishedBuildingPushNotification = 1432307666,
            BaseBuildingFinishedUpgradingPushNotification = 1432307667,
            OutpostFinishedUpgradingPushNotification = 1432307668,
            UniversityResearchCompletePushNotification_Deprecated = 1432307669,
            DailyLootCrateReadyPushNotification_Deprecated = 1432307670,
            BarracksTrainingCompletePushNotification = 1432307671,
            PlayerHasNotCompletedTutorialPushNotification = 1432307672,
            TwoDaysSincePlayingPushNotification = 1432307673,
            BaseBuildingFinishedBuildingPushNotificationAlternate = 1432307674,
            BaseBuildingFinishedUpgradingPushNotificationAlternate = 1432307675,
            CharmoryResearchCompletePushNotification = 1432307676)

// The notifications of the device.
class IPushNotificationService {
public:
    virtual ~IPushNotificationService() = default;
    virtual Promise<bool> RequestAccess() = 0;
    // Reminds after this time; the words are texts of the kind.
    virtual void CreateLocalPushNotification(LocalPushNotificationType localPushNotificationType,
                                             TimeSpan notifyTime) = 0;
    virtual void CancelLocalPushNotification(LocalPushNotificationType localPushNotificationType) = 0;
};

} // namespace Palvo
