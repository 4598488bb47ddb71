#pragma once

#include "core/Container.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo {

class BaseViewStateSignal;
class IBaseProvider;
class IPlayerInventory;

// Leads into the barracks, while the base has some that are in use.
class BarracksButtonViewModel final : public ViewModel, public IBuildingScreens {
    Q_OBJECT
    PROPERTY(bool, BarracksButtonActive, false)
    PROPERTY(Palvo::AlertIconViewModel*, BarracksButtonAlertIcon) // lit by new cards
public:
    BarracksButtonViewModel(BaseViewStateSignal& baseViewStateSignal, IPlayerInventory& playerInventory,
                            IBaseProvider& baseProvider,
                            Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> alertIcons);

    void ActivateBarracksButton();
    void SetAlertIconActive(bool isActive); // whatever is new
    void OnBarrackCompleted() override { SetBarracksButtonActive(true); }
    Q_INVOKABLE void OnBarracksPressed();

private:
    BaseViewStateSignal& _baseViewStateSignal;
    IBaseProvider& _baseProvider;
    Owned<AlertIconViewModel> _alertIcon;
};

} // namespace Palvo
