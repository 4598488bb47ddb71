/*
 * Answers a request for access with a promise already resolved to false and ignores reminders, so
 * callers can use the interface as usual.
 */
#pragma once

#include "foundation/contracts/IPushNotificationService.h"

namespace Palvo {

// A device that reminds of nothing.
class NoPushNotifications final : public IPushNotificationService {
public:
    Promise<bool> RequestAccess() override { return Promise<bool>::Resolved(false); }
    void CreateLocalPushNotification(LocalPushNotificationType, TimeSpan) override {}
    void CancelLocalPushNotification(LocalPushNotificationType) override {}
};

} // namespace Palvo
