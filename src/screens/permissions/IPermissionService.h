#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"

namespace Palvo {

ENUMERATION(PermissionType, Location = 0, PushNotification = 1, AuthorizationTracking = 2)

// What the player lets the game do on this device.
class IPermissionService {
public:
    virtual ~IPermissionService() = default;
    virtual bool HasPermission(PermissionType permissionType) = 0;
    // Asks the player where that is possible, and answers whether the game may. A refusal is no failure.
    virtual Promise<bool> RequestPermission(PermissionType permissionType) = 0;
    virtual bool CanRequestPermission(PermissionType permissionType) = 0;
};

// Whether the device looks for its place as precisely as it can.
class ILocationSettingsService {
public:
    virtual ~ILocationSettingsService() = default;
    virtual Promise<bool> HasHighAccuracyLocationSettingEnabled() = 0;
    virtual Promise<> RequestHighAccuracyLocationSetting() = 0; // resolved at once
};

} // namespace Palvo
