#include "screens/permissions/AndroidPermissionService.h"

#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/IPreferences.h"

namespace Palvo {
namespace {

std::string NameOf(PermissionType permissionType) {
    return permissionType == PermissionType::Location ? "android.permission.ACCESS_FINE_LOCATION"
                                                      : ToString(permissionType);
}

bool CanAskAt(AndroidAuthorizationStatus status) {
    return status == AndroidAuthorizationStatus::NotDetermined ||
           status == AndroidAuthorizationStatus::DeniedButCanReAsk;
}

} // namespace

AndroidAuthorizationStatus AndroidPermissionService::GetAuthorizationStatus(PermissionType permissionType) {
    const std::string name = NameOf(permissionType);
    if (permissionType != PermissionType::Location || _system.IsGranted(name))
        return AndroidAuthorizationStatus::Granted;
    const auto learnt = _permissionAuthorizationStatus.find(name);
    if (learnt != _permissionAuthorizationStatus.end()) return learnt->second;
    const int stored =
        _preferences.GetInt("LastPermissionStatus-" + name, int(AndroidAuthorizationStatus::NotDetermined));
    return _permissionAuthorizationStatus[name] = AndroidAuthorizationStatus(stored);
}

bool AndroidPermissionService::HasPermission(PermissionType permissionType) {
    return GetAuthorizationStatus(permissionType) == AndroidAuthorizationStatus::Granted;
}

bool AndroidPermissionService::CanRequestPermission(PermissionType permissionType) {
    return CanAskAt(GetAuthorizationStatus(permissionType));
}

Promise<bool> AndroidPermissionService::RequestPermission(PermissionType permissionType) {
    const AndroidAuthorizationStatus status = GetAuthorizationStatus(permissionType);
    if (!CanAskAt(status)) return Promise<bool>::Resolved(status == AndroidAuthorizationStatus::Granted);
    const std::string name = NameOf(permissionType);
    return _system.Ask(name).Then(this, [this, name](AndroidAuthorizationStatus answer) {
        _permissionAuthorizationStatus[name] = answer;
        return answer == AndroidAuthorizationStatus::Granted;
    });
}

Promise<bool> AndroidLocationSettingsService::HasHighAccuracyLocationSettingEnabled() {
    if (_check.IsPending()) return Promise<bool>::Rejected(Error("Can only check one at a time"));
    Promise<bool> check;
    _check = check;
    _system.HasHighAccuracyEnabled().Then(this, [check](bool isEnabled) mutable {
        if (check.IsPending()) check.Resolve(isEnabled);
    });
    // An answer that got lost does not end the checks for good.
    _timers.Wait(this, LongestCheck).Then(this, [check]() mutable {
        if (check.IsPending()) check.Reject(Error("The location setting could not be checked"));
    });
    return check;
}

Promise<> AndroidLocationSettingsService::RequestHighAccuracyLocationSetting() {
    _system.RequestHighAccuracyEnabled();
    return Promise<>::Resolved();
}

} // namespace Palvo
