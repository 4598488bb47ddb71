#include "ui/AlertIconViewModel.h"

#include "stores/inbox/IAlertIconService.h"

#include <algorithm>

namespace Palvo {

AlertIconViewModel::AlertIconViewModel(std::vector<AlertTypeEnum> alertTypes,
                                       IAlertIconService& alertIconService)
    : _alertTypes(std::move(alertTypes)), _alertIconService(alertIconService) {
    if (!_alertTypes.empty()) SetActiveAlerts(_alertTypes.front());
    _alertIconService.OnAlertIconActivated.Subscribe(this,
                                                     [this](AlertTypeEnum type) { SetActiveAlerts(type); });
    _alertIconService.OnAlertIconDeactivated.Subscribe(this, [this](AlertTypeEnum type) {
        if (GetActiveAlerts() > 0) SetActiveAlerts(type);
    });
}

void AlertIconViewModel::SetActiveAlerts(AlertTypeEnum alertType) {
    if (std::find(_alertTypes.begin(), _alertTypes.end(), alertType) == _alertTypes.end()) return;
    _alertIconService.CheckActiveAlertIcons(_alertTypes).Then(this, [this](int32_t count) {
        SetActiveAlerts(count);
    });
}

void AlertIconViewModel::SetActiveAlerts(const int& value) {
    _valueActiveAlerts = value;
    for (const char* name : {"ActiveAlerts", "IsActive", "ShowNumber"}) OnPropertyChanged(name);
}

void AlertIconViewModel::SetParentOverride(const bool& value) {
    _valueParentOverride = value;
    for (const char* name : {"ParentOverride", "IsActive", "ShowNumber"}) OnPropertyChanged(name);
}

void AlertIconViewModel::SetParentOverrideDisable(const bool& value) {
    if (_valueParentOverrideDisable == value) return;
    _valueParentOverrideDisable = value;
    for (const char* name : {"ParentOverrideDisable", "IsActive", "ShowNumber"}) OnPropertyChanged(name);
}

bool AlertIconViewModel::GetIsActive() const {
    return !GetParentOverrideDisable() && (GetActiveAlerts() >= 1 || GetParentOverride());
}

bool AlertIconViewModel::GetShowNumber() const { return GetActiveAlerts() >= 2 && !GetParentOverride(); }

} // namespace Palvo

#include "moc_AlertIconViewModel.cpp"
