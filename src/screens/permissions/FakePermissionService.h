#pragma once

#include "core/Owner.h"
#include "screens/permissions/IPermissionService.h"

#include <map>

namespace Palvo {

class IDialogService;

// Lets whoever tries the game out play the system.
class FakePermissionService final : public IPermissionService, private Owner {
public:
    explicit FakePermissionService(IDialogService& dialogService) : _dialogService(dialogService) {}

    bool HasPermission(PermissionType permissionType) override { return _permissionsValue[permissionType]; }
    Promise<bool> RequestPermission(PermissionType permissionType) override;
    bool CanRequestPermission(PermissionType) override { return true; }

private:
    IDialogService& _dialogService;
    std::map<PermissionType, bool> _permissionsValue;
};

class FakeLocationSettingsService final : public ILocationSettingsService, private Owner {
public:
    explicit FakeLocationSettingsService(IDialogService& dialogService) : _dialogService(dialogService) {}

    Promise<bool> HasHighAccuracyLocationSettingEnabled() override {
        return Promise<bool>::Resolved(_isHighAccuracyOn);
    }
    Promise<> RequestHighAccuracyLocationSetting() override;

private:
    IDialogService& _dialogService;
    bool _isHighAccuracyOn = false;
};

} // namespace Palvo
