#pragma once

#include "api/records/base/ParcelBase.h"

namespace Palvo {

using Mobile::Modules::Baseview::IBase;

class IPushNotificationService;
enum class LocalPushNotificationType : int32_t;

// Has the device tell the player when a building is finished. There are two builders at most, so two
// reminders of a kind are enough: the plain one and the alternate one.
class FinishReminders final {
public:
    explicit FinishReminders(IPushNotificationService& pushNotificationService)
        : _pushNotificationService(pushNotificationService) {}

    void OnConstruction(const IBase& base, const ParcelBuilding& started);
    void OnUpgrade(const IBase& base, const ParcelBuilding& started);
    // After any other change, such as runes, a speed-up or a collection.
    void OnUpdate(const IBase& base);

private:
    struct Kind;
    static const Kind Construction, Upgrade;

    void Cancel(LocalPushNotificationType type);
    void Remind(LocalPushNotificationType type, const ParcelBuilding* building);
    // Reminds of this building and of the other one that is in the same phase.
    void Remind(const Kind& kind, const IBase& base, const ParcelBuilding* building);
    void Renew(const Kind& kind, const IBase& base, const ParcelBuilding* building);

    IPushNotificationService& _pushNotificationService;
};

} // namespace Palvo
