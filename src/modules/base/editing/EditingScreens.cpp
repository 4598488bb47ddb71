#include "modules/base/editing/EditingScreens.h"

#include "api/records/base/ParcelBuilding.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/view/BaseViewCamera.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/speed_up/ISpeedUpService.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void EditingBaseScreen::Enter(BaseViewState previous) {
    if (_tutorial.IsInTutorial()) return;
    if (IBaseBuildingController* edited = _editingBase.GetEditingBuilding()) {
        const Ref<ParcelBuilding> building = edited->ParcelBuilding();
        if (!building->IsUpgrading()) _speedUps->OriginalBuildingAvailableAts.Remove(building->BuildingId);
    } else {
        _editingBase.EditPreviousBuilding();
    }
    if (previous == BaseViewState::EnemyBaseView || previous == BaseViewState::Battle) {
        _editingBase.EndEditing(); // nothing can be edited there
        return _stateSignal.Fire(previous);
    }
    _main.SetActiveViews({&_panel, &_resourceBars});
}

void EditingBaseScreen::Exit(BaseViewState) {
    if (_tutorial.IsInTutorial()) return;
    IBaseBuildingController* edited = _editingBase.GetEditingBuilding();
    if (edited && edited->ParcelBuilding()->BuildingLevel == 0) _editingBase.EndEditingNewBuilding(false);
    _editingBase.EndEditing();
    _camera.CanMove = true;
}

void SelectBuildingScreen::Exit(BaseViewState) {
    _editingBase.EndEditing();
    _camera.CanMove = true;
}

} // namespace Palvo
