#pragma once

#include "core/Owner.h"
#include "screens/permissions/IPermissionService.h"
#include "screens/permissions/ISystemPermissions.h"

#include <map>

namespace Palvo {

class IPreferences;
class PromiseTimerRunner;

class AndroidPermissionService final : public IPermissionService, private Owner {
public:
    AndroidPermissionService(ISystemPermissions& system, IPreferences& preferences)
        : _system(system), _preferences(preferences) {}

    bool HasPermission(PermissionType permissionType) override;
    Promise<bool> RequestPermission(PermissionType permissionType) override;
    bool CanRequestPermission(PermissionType permissionType) override;

private:
    AndroidAuthorizationStatus GetAuthorizationStatus(PermissionType permissionType);

    ISystemPermissions& _system;
    IPreferences& _preferences;
    std::map<std::string, AndroidAuthorizationStatus> _permissionAuthorizationStatus; // learnt in this run
};

// Asks the system one question at a time.
class AndroidLocationSettingsService final : public ILocationSettingsService, private Owner {
public:
    AndroidLocationSettingsService(ISystemPermissions& system, PromiseTimerRunner& timers)
        : _system(system), _timers(timers) {}

    Promise<bool> HasHighAccuracyLocationSettingEnabled() override;
    Promise<> RequestHighAccuracyLocationSetting() override;

private:
    static constexpr float LongestCheck = 10; // seconds

    ISystemPermissions& _system;
    PromiseTimerRunner& _timers;
    Promise<bool> _check = Promise<bool>::Resolved(false);
};

} // namespace Palvo
