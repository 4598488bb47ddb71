#pragma once

#include "core/Container.h"
#include "core/Owner.h"

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IBaseBuildingController;
class IBaseProvider;
class IDialogService;
class IPetService;
class IPlayerInventory;
class ISpeedUpService;
class ITextProvider;

// What the buttons of the edit panel do for the selected building itself.
class SelectedBuildingActions final : private Owner {
public:
    SelectedBuildingActions(BaseViewStateSignal& stateSignal, IBaseProvider& baseProvider, IPetService& pets,
                            IPlayerInventory& inventory, Lazy<ISpeedUpService> speedUps,
                            IDialogService& dialogs, ITextProvider& texts, ErrorNotices& notices);

    void OpenFunction(IBaseBuildingController& building);
    void OpenSecondaryFunction(IBaseBuildingController& building);
    void Activate(IBaseBuildingController& building);
    void SpeedUpForTutorial(IBaseBuildingController& building);

private:
    void SendActivation(IBaseBuildingController& building);
    void OpenLair();
    void ThankForTemple();

    BaseViewStateSignal& _stateSignal;
    IBaseProvider& _baseProvider;
    IPetService& _pets;
    IPlayerInventory& _inventory;
    Lazy<ISpeedUpService> _speedUps;
    IDialogService& _dialogs;
    ITextProvider& _texts;
    ErrorNotices& _notices;
};

} // namespace Palvo
