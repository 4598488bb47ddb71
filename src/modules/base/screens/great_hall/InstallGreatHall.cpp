#include "modules/base/screens/great_hall/InstallGreatHall.h"

#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"
#include "modules/base/overlays/bubbles/CollectionBubbles.h"
#include "modules/base/screens/great_hall/CitizenCollectionViewModel.h"
#include "modules/base/screens/great_hall/CollectedCitizen.h"
#include "modules/base/screens/great_hall/GreatHallAlertViewModel.h"
#include "modules/base/screens/great_hall/TaxBoostAd.h"
#include "modules/base/screens/great_hall/TaxCollectionAlertViewModel.h"
#include "modules/base/screens/great_hall/TownHallViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallGreatHall(Container& container) {
    container.BindSelf<TaxBoostAd>();
    container.BindSelf<CollectedCitizen>().Eager();
    container.BindSelf<BuildingBubbleViewModel::Basics>();
    container.Bind<IBuildingBubbles>().To<CollectionBubbles>();
    container.Bind<TownHallViewModel, ITickable>().To<TownHallViewModel>();
    BindScreen<TownHallViewModel>(container, "TownHall", ScreenLook::WithResources);
    BindScreen<GreatHallAlertViewModel>(container, "GreatHallAlert", ScreenLook::Over);
    BindScreen<CitizenCollectionViewModel>(container, "CitizenCollection");
    BindScreen<TaxCollectionAlertViewModel>(container, "ShowTaxCollectionAlert", ScreenLook::Over);
}

} // namespace Palvo
