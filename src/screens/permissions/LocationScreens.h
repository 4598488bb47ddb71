#pragma once

#include "ui/ComponentViewModel.h"

// Cover the game while it may not know where the player is, or not precisely enough.
namespace Palvo {

class ILocationSettingsService;
class IPermissionService;
class PromiseTimerRunner;

class LocationPermissionDeniedViewModel final : public ComponentViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, ScreenIsActive, false)
    PROPERTY(bool, AllowedToAskAgain, false)
    PROPERTY(bool, PermissionsAllowed, false)
    PROPERTY(bool, ButtonIsActive, true)
public:
    LocationPermissionDeniedViewModel(IPermissionService& permissionService, PromiseTimerRunner& timers)
        : _permissionService(permissionService), _timers(timers) {}
    Q_INVOKABLE void OnRetryButtonPressed();

private:
    void Scan();
    void RequestTracking();

    IPermissionService& _permissionService;
    PromiseTimerRunner& _timers;
    bool _isScanning = false;
};

class LocationSettingsViewModel final : public ComponentViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, ScreenIsActive, false)
    QUIET_PROPERTY(bool, EnableHighAccuracyLocationButtonEnabled, false)
public:
    LocationSettingsViewModel(ILocationSettingsService& locationSettingsService, PromiseTimerRunner& timers)
        : _locationSettingsService(locationSettingsService), _timers(timers) {}
    Q_INVOKABLE void OnEnableHighAccuracyLocationButtonPressed();

private:
    void Scan();
    void OnChecked(bool isEnabled);

    ILocationSettingsService& _locationSettingsService;
    PromiseTimerRunner& _timers;
    bool _isScanning = false;
};

} // namespace Palvo
