#pragma once

#include "engine/views/ViewModel.h"

#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class AlertTypeEnum : int32_t;
}

namespace Palvo {

class IAlertIconService;

// The red badge of a button: it counts how many kinds of alerts wait behind the button. Screens make one with
// a Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>.
class AlertIconViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(int, ActiveAlerts, 0)
    OWN_PROPERTY(bool, ParentOverride, false)        // the dot shows in any case
    OWN_PROPERTY(bool, ParentOverrideDisable, false) // nothing shows in any case
    PROPERTY(bool, ShowArrow, false)
    COMPUTED(bool, IsActive)
    COMPUTED(bool, ShowNumber)
public:
    AlertIconViewModel(std::vector<AlertTypeEnum> alertTypes, IAlertIconService& alertIconService);

    const std::vector<AlertTypeEnum>& AlertTypes() const { return _alertTypes; }
    // Counts again if this kind is one of the badge's.
    void SetActiveAlerts(AlertTypeEnum alertType);

private:
    const std::vector<AlertTypeEnum> _alertTypes;
    IAlertIconService& _alertIconService;
};

} // namespace Palvo
