#pragma once

#include "core/Container.h"
#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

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
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit TrainingGroundUpgradeBubbleViewModel(const Needs& needs);

    Q_INVOKABLE void OnBubbleButtonPressed();

protected:
    bool IsDue() const override { return _alertIcon->GetIsActive(); }

private:
    BaseViewStateSignal& _stateSignal;
    IAlertIconService& _alertIconService;
    Owned<AlertIconViewModel> _alertIcon;
};

} // namespace Palvo
