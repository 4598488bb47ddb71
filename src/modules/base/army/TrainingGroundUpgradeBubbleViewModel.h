#pragma once

#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"

namespace Palvo {

class BaseViewStateSignal;

// Floats over the training ground while a troop can rise to its next level.
class TrainingGroundUpgradeBubbleViewModel final : public BuildingBubbleViewModel {
    Q_OBJECT
public:
    struct Needs {
        Basics Bubble;
        BaseViewStateSignal& StateSignal;
        IAlertIconService& AlertIconService;
    };
    explicit TrainingGroundUpgradeBubbleViewModel(const Needs& needs);

    Q_INVOKABLE void OnBubbleButtonPressed();

protected:
    bool IsDue() const override { return HasAlerts(); }

private:
    BaseViewStateSignal& _stateSignal;
    IAlertIconService& _alertIconService;
};

} // namespace Palvo
