/*
 * Registers with the container what the player builds and upgrades with: first the shared view
 * models, then the halls and shops that install themselves, then the screens. Two kinds of screen
 * are bound. Those with a name go through BindScreen, while those that stand for a state of the
 * base view are bound as one more IBaseScreen each.
 */
#include "modules/base/screens/InstallBaseScreens.h"

#include "core/Container.h"
#include "modules/base/overlays/ReferralPopUpViewModel.h"
#include "modules/base/screens/build_menu/BuildMenuScreen.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "modules/base/screens/build_menu/ForceBuilderHutScreen.h"
#include "modules/base/screens/charmory/InstallCharmory.h"
#include "modules/base/screens/eagle_temple/EagleTempleViewModel.h"
#include "modules/base/screens/great_hall/InstallGreatHall.h"
#include "modules/base/screens/level_up/GreatHallLevelUpScreenViewModel.h"
#include "modules/base/screens/level_up/LevelUpScreen.h"
#include "modules/base/screens/pet_lair/InstallPetLair.h"
#include "modules/base/screens/scorch_tower/ScorchTowerViewModel.h"
#include "modules/base/screens/skins/PreviewSkinViewModel.h"
#include "modules/base/screens/speed_up/ApplySpeedUpTimerScreen.h"
#include "modules/base/screens/upgrade/CrystalHammerNeededTutorialViewModel.h"
#include "modules/base/screens/upgrade/UpgradeProviderBridge.h"
#include "modules/base/screens/upgrade/UpgradeScreens.h"
#include "modules/base/screens/upgrade/UpgradeStatistics.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallBaseScreens(Container& container) {
    // Bound under both types, as BuildMenuScreen takes the class itself and others may know just
    // the interface.
    container.Bind<IBuildMenu, BuildMenuViewModel>().To<BuildMenuViewModel>();
    container.BindSelf<BuildButtonViewModel>();
    container.BindSelf<CitizenTimerViewModel>();
    container.BindSelf<TaxMeterSubViewModel>();
    container.BindSelf<UpgradeViewModel>();
    container.BindSelf<UpgradeStatistics>();
    // The entries of the build menu hand the building to be shown to this interface, without
    // knowing the upgrade screens behind it.
    container.Bind<IUpgradeProvider>().To<UpgradeProviderBridge>().Eager();
    container.BindSelf<CrystalHammerNeededTutorialViewModel>();
    container.BindSelf<GreatHallLevelUpScreenViewModel>();

    InstallGreatHall(container);
    InstallCharmory(container);
    InstallPetLair(container);
    container.BindSelf<EagleTempleRewardPopupViewModel>();
    BindScreen<EagleTempleViewModel>(container, "EagleTemple");
    // The second type lets code that knows just IBuildingScreens reach the tower.
    container.Bind<ScorchTowerViewModel, IBuildingScreens>().To<ScorchTowerViewModel>();
    BindScreen<ScorchTowerViewModel>(container, "ScorchTower", ScreenLook::WithResources);
    BindScreen<PreviewSkinViewModel>(container, "PreviewSkin");
    BindScreen<ReferralPopUpViewModel>(container, "ReferralPopup");
    // The same interface is bound again and again on purpose: each binding adds a screen, which
    // tells by State() when it is meant.
    container.Bind<IBaseScreen>().To<BuildMenuScreen>();
    container.Bind<IBaseScreen>().To<ForceBuilderHutScreen>();
    container.Bind<IBaseScreen>().To<BuildingInfoScreen>();
    container.Bind<IBaseScreen>().To<UpgradeScreen>();
    container.Bind<IBaseScreen>().To<HideCrystalHammerScreen>();
    container.Bind<IBaseScreen>().To<LevelUpScreen>();
    container.Bind<IBaseScreen>().To<ApplySpeedUpTimerScreen>();
}

} // namespace Palvo
