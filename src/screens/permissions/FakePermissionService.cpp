#include "screens/permissions/FakePermissionService.h"

#include "foundation/contracts/IDialogService.h"

namespace Palvo {

Promise<bool> FakePermissionService::RequestPermission(PermissionType permissionType) {
    return _dialogService
        .DisplayAlert("Fake Permission Dialog",
                      "Would you like to give permission for " + ToString(permissionType) + "?", true, true)
        .Then(this,
              [this, permissionType](bool isGiven) { return _permissionsValue[permissionType] = isGiven; });
}

Promise<> FakeLocationSettingsService::RequestHighAccuracyLocationSetting() {
    _dialogService
        .DisplayAlert("Fake Location Settings Service",
                      "Would you like to pretend to enable high accuracy location?", true, false)
        .Then(this, [this](bool isOn) { _isHighAccuracyOn = isOn; });
    return Promise<>::Resolved();
}

} // namespace Palvo
