#include "modules/base/editing/InstallBaseEditing.h"

#include "core/Container.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/editing/BuildingChanges.h"
#include "modules/base/editing/BuildingControllerEditingBase.h"
#include "modules/base/editing/EditingScreens.h"
#include "modules/base/editing/ParcelBuildingPlacementFinder.h"
#include "modules/base/editing/WallRow.h"
#include "modules/base/editing/handles/EditHandles.h"
#include "modules/base/editing/handles/SelectBuildingViewModel.h"
#include "modules/base/editing/panel/AdBoostConfirmationViewModel.h"
#include "modules/base/editing/panel/BuildingAdapters.h"
#include "modules/base/editing/panel/EditBuilderPassSubscriptionButtonViewModel.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/editing/panel/ProductionAdBoost.h"
#include "modules/base/editing/panel/SelectedBuildingActions.h"
#include "modules/base/editing/panel/SelectedBuildingButtons.h"
#include "screens/Screen.h"

namespace Palvo {
namespace {

// Stands on the ground, which the player can turn.
template <class T> void BindOnGround(Container& container, const char* name) {
    container.Bind<T>().template ToMethod<T>([name](const Container& services) {
        SceneObject& object = services.Resolve<IBaseViewer>().Ground()->AddChild(name);
        return Owned<T>(&object.Add<T>(services), Ending()); // the object keeps it
    });
}

} // namespace

void InstallBaseEditing(Container& container) {
    container.BindSelf<GridPointerSignals>();
    container.Bind<IEditingBase>().To<BuildingControllerEditingBase>();
    container.Bind<IParcelBuildingPlacementFinder>().To<ParcelBuildingPlacementFinder>();
    container.BindSelf<BuildingChanges>();
    container.BindSelf<WallRow>();

    container.Bind<IEditHandles>().To<EditHandles>();
    BindOnGround<EditArrowController>(container, "EditArrows");
    BindOnGround<EditCancelConfirmViewModel>(container, "EditCancelConfirm");
    BindOnGround<SelectBuildingViewModel>(container, "SelectBuilding");

    container.Bind<EditBuildingViewModel, ITickable>().To<EditBuildingViewModel>();
    container.BindSelf<EditBuilderPassSubscriptionButtonViewModel>();
    container.Bind<AdapterSet>().To<BuildingAdapters>();
    container.BindSelf<SelectedBuildingButtons>();
    container.BindSelf<SelectedBuildingActions>();
    container.BindSelf<ProductionAdBoost>().Eager();
    container.Bind<IAdBoostConfirmation>().To<AdBoostConfirmationViewModel>();
    BindScreen<AdBoostConfirmationViewModel>(container, "AdBoostConfirmScreen", ScreenLook::Over);

    container.Bind<IBaseScreen>().To<EditingBaseScreen>();
    container.Bind<IBaseScreen>().To<SelectBuildingScreen>();
}

} // namespace Palvo
