#pragma once

#include "app/contracts/IPushNotificationService.h"
#include "bridges/contracts/IEmpireEventBattleService.h"
#include "bridges/standins/StandIn.h"

namespace Palvo {

// A device that reminds of nothing.
class NoPushNotifications final : public IPushNotificationService {
public:
    Promise<bool> RequestAccess() override { return Promise<bool>::Resolved(false); }
    void CreateLocalPushNotification(LocalPushNotificationType, TimeSpan) override {}
    void CancelLocalPushNotification(LocalPushNotificationType) override {}
};

class NoEmpireBattles final : public IEmpireEventBattleService {
public:
    Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutBase(int32_t) override { return NotAvailable(); }
    Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutEnemyBase(int32_t) override { return NotAvailable(); }
};

} // namespace Palvo
