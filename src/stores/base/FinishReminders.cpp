#include "stores/base/FinishReminders.h"

#include "api/records/base/ParcelBuilding.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IPushNotificationService.h"

namespace Palvo {

struct FinishReminders::Kind {
    LocalPushNotificationType Plain;
    LocalPushNotificationType Alternate;
    bool (ParcelBuilding::*IsInPhase)() const;

    // The first building in the phase but this one.
    const ParcelBuilding* FindOther(const IBase& base, const ParcelBuilding* building) const {
        for (const auto& [cell, other] : base.ParcelBuildings)
            if (((*other).*IsInPhase)() && (!building || other->BaseBuildingId != building->BaseBuildingId))
                return other.get();
        return nullptr;
    }
};

const FinishReminders::Kind FinishReminders::Construction = {
    LocalPushNotificationType::BaseBuildingFinishedBuildingPushNotification,
    LocalPushNotificationType::BaseBuildingFinishedBuildingPushNotificationAlternate,
    &ParcelBuilding::IsConstructingFirstLevel};
const FinishReminders::Kind FinishReminders::Upgrade = {
    LocalPushNotificationType::BaseBuildingFinishedUpgradingPushNotification,
    LocalPushNotificationType::BaseBuildingFinishedUpgradingPushNotificationAlternate,
    &ParcelBuilding::IsUpgrading};

void FinishReminders::OnConstruction(const IBase& base, const ParcelBuilding& started) {
    Renew(Construction, base, &started);
}

void FinishReminders::OnUpgrade(const IBase& base, const ParcelBuilding& started) {
    Renew(Upgrade, base, &started);
}

void FinishReminders::OnUpdate(const IBase& base) {
    for (const Kind* kind : {&Upgrade, &Construction}) Renew(*kind, base, kind->FindOther(base, nullptr));
}

void FinishReminders::Renew(const Kind& kind, const IBase& base, const ParcelBuilding* building) {
    Cancel(kind.Plain);
    Cancel(kind.Alternate);
    Remind(kind, base, building);
}

void FinishReminders::Remind(const Kind& kind, const IBase& base, const ParcelBuilding* building) {
    Remind(kind.Alternate, kind.FindOther(base, building));
    Remind(kind.Plain, building);
}

// A device that does not remind is no reason to fail.

void FinishReminders::Cancel(LocalPushNotificationType type) {
    try {
        _pushNotificationService.CancelLocalPushNotification(type);
    } catch (...) {
    }
}

void FinishReminders::Remind(LocalPushNotificationType type, const ParcelBuilding* building) {
    if (!building || building->BuildingAvailableAt == DateTime::MaxValue())
        return; // its answer has yet to come
    const TimeSpan left = building->BuildingAvailableAt - PalvoTime::UtcNow();
    if (left <= TimeSpan::FromMinutes(3)) return;
    try {
        _pushNotificationService.CreateLocalPushNotification(type, left);
    } catch (...) {
    }
}

} // namespace Palvo
