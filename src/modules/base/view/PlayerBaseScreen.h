#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "foundation/contracts/CharacterText.h"
#include "modules/base/contracts/IBaseScreen.h"

#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class AlertTypeEnum : int32_t;
}

namespace Palvo {

class BaseHudViewModel;
class BaseViewStateSignal;
class BuildMenuViewModel;
class HintLights;
class IAlertIconService;
class IBaseProvider;
class IBuildingTypeProvider;
class IDialogService;
class IEditingBase;
class IGreatHallProvider;
class ILoadingScreenService;
class IPlayerInventory;
class ITutorialService;
class MainUIViewModel;
class PromiseTimerRunner;
class ResourceBarsViewModel;
class TaxCollectionAlertViewModel;
class Travel;

// Where the player rests in their own base. On arriving they may get one hint on what to do next.
class PlayerBaseScreen final : public IBaseScreen, private Owner {
public:
    struct Needs {
        MainUIViewModel& Main;
        BaseHudViewModel& Hud;
        ResourceBarsViewModel& ResourceBars;
        BaseViewStateSignal& StateSignal;
        ILoadingScreenService& Loading;
        Lazy<IEditingBase> EditingBase;
        IBaseProvider& BaseProvider;
        Palvo::Travel& Travel;
        IBuildingTypeProvider& BuildingTypes;
        BuildMenuViewModel& BuildMenu;
        IPlayerInventory& Inventory;
        IAlertIconService& AlertIcons;
        IDialogService& Dialogs;
        ITutorialService& Tutorial;
        PromiseTimerRunner& Timers;
        IGreatHallProvider& GreatHall;
        TaxCollectionAlertViewModel& TaxAlert;
        Lazy<HintLights> Lights;
    };
    explicit PlayerBaseScreen(const Needs& needs);

    BaseViewState State() const override { return BaseViewState::PlayerBaseView; }
    void Enter(BaseViewState) override;
    void Exit(BaseViewState next) override;

private:
    void EnterLogic();
    void DemandHut();
    void CountHints();
    void OnAlertIconActivated(AlertTypeEnum type);
    void GreetWithTaxes();
    void GiveHint();
    void CheckFirstDialogs();
    void CheckUpgradeGreatHallDialog();
    void CheckBuildGoldStorage();
    void ShowNotEnoughResourcesDialog();
    void ShowBuildGoldStorageDialog();
    void Dismiss(AlertTypeEnum type);
    Promise<> Show(const std::vector<CharacterTextPage>& pages, AlertTypeEnum reason);

    Needs _needs;
    Scope _arrival; // the wait for the end of loading, which may come after the player has left

    size_t _hintPages = 0; // which may still be to read
    bool _hasShownTaxCollectionAlert = false;
    bool _showUpgradeGreatHallDialog = false;
    bool _showNotEnoughResourcesDialog = false;
    bool _showBuildGoldStorageDialog = false;
    bool _showReferralPopup = false;
    bool _demandsHut = true;
};

} // namespace Palvo
