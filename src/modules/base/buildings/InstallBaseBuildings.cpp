#include "modules/base/buildings/InstallBaseBuildings.h"

#include "core/Container.h"
#include "modules/base/buildings/BaseBuildingControllerFactory.h"
#include "modules/base/buildings/BuildingCompanions.h"
#include "modules/base/buildings/BuildingModels.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/buildings/UpgradeAffordability.h"
#include "modules/base/buildings/standins/BuildingStandIns.h"
#include "modules/base/buildings/walls/WallCreator.h"
#include "modules/base/overlays/TimerViewModel.h"
#include "modules/base/overlays/TutorialOverlays.h"
#include "modules/base/overlays/WorldButtonViewModel.h"

namespace Palvo {

void InstallBaseBuildings(Container& container) {
    container.Bind<IBaseBuildingControllerFactory>().To<BaseBuildingControllerFactory>();
    container.BindSelf<BuildingServices>();
    container.BindSelf<BuildingModels>();
    container.BindSelf<BuildingCompanions>();
    container.BindSelf<UpgradeAffordability>();
    container.BindSelf<WallsByCell>();
    container.Bind<IEditHandles>().To<NoEditHandles>().StandIn();

    container.BindSelf<WorldButtonViewModel>();
    container.BindSelf<BaseviewHandGestureViewModel>();
    container.BindSelf<LetterboxViewModel>();
    container.Bind<TimerViewModel, ITickable>().To<TimerViewModel>();
}

} // namespace Palvo
