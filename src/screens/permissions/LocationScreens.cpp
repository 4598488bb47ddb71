#include "screens/permissions/LocationScreens.h"

#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "screens/permissions/IPermissionService.h"

namespace Palvo {

void LocationPermissionDeniedViewModel::SetScreenIsActive(const bool& value) {
    if (_valueScreenIsActive == value) return;
    _valueScreenIsActive = value;
    OnPropertyChanged("ScreenIsActive");
    if (!value) return;
    SetPermissionsAllowed(false);
    SetButtonIsActive(true);
    if (_permissionService.CanRequestPermission(PermissionType::Location)) SetAllowedToAskAgain(true);
    if (!_isScanning) Scan();
}

void LocationPermissionDeniedViewModel::Scan() {
    _isScanning = true;
    _timers.Wait(this, 1).Then(this, [this] {
        if (_permissionService.HasPermission(PermissionType::Location)) SetPermissionsAllowed(true);
        if (!GetPermissionsAllowed()) return Scan();
        _isScanning = false;
        SetScreenIsActive(false);
        RequestTracking();
    });
}

void LocationPermissionDeniedViewModel::RequestTracking() {
    if (_permissionService.CanRequestPermission(PermissionType::AuthorizationTracking))
        _permissionService.RequestPermission(PermissionType::AuthorizationTracking);
}

void LocationPermissionDeniedViewModel::OnRetryButtonPressed() {
    SetButtonIsActive(false);
    _permissionService.RequestPermission(PermissionType::Location).Then(this, [this](bool isGranted) {
        if (isGranted) return RequestTracking();
        if (_permissionService.CanRequestPermission(PermissionType::Location))
            SetButtonIsActive(true);
        else
            SetAllowedToAskAgain(false);
    });
}

void LocationSettingsViewModel::SetScreenIsActive(const bool& value) {
    if (_valueScreenIsActive == value) return;
    _valueScreenIsActive = value;
    OnPropertyChanged("ScreenIsActive");
    if (!value) return;
    AttributionEvents::Log("LocationSettingsScreen");
    if (!_isScanning) Scan();
}

void LocationSettingsViewModel::Scan() {
    _isScanning = true;
    _timers.Wait(this, 1).Then(this, [this] {
        _locationSettingsService.HasHighAccuracyLocationSettingEnabled()
            .Catch(this, [](const std::exception_ptr&) { return false; })
            .Then(this, [this](bool isEnabled) { OnChecked(isEnabled); });
    });
}

void LocationSettingsViewModel::OnChecked(bool isEnabled) {
    SetEnableHighAccuracyLocationButtonEnabled(!isEnabled);
    if (!isEnabled) return Scan();
    _isScanning = false;
    SetScreenIsActive(false);
}

void LocationSettingsViewModel::OnEnableHighAccuracyLocationButtonPressed() {
    AttributionEvents::Log("EnableHighAccuracyLocation");
    _locationSettingsService.RequestHighAccuracyLocationSetting();
}

} // namespace Palvo
