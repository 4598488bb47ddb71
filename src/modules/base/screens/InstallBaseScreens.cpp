#include "modules/base/screens/InstallBaseScreens.h"

#include "core/Container.h"
#include "modules/base/overlays/ReferralPopUpViewModel.h"
#include "modules/base/screens/build_menu/BuildMenuScreen.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "modules/base/screens/build_menu/ForceBuilderHutScreen.h"
#include "modules/base/screens/great_hall/InstallGreatHall.h"
#include "modules/base/screens/level_up/GreatHallLevelUpScreenViewModel.h"
#include "modules/base/screens/level_up/LevelUpScreen.h"
#include "modules/base/screens/speed_up/ApplySpeedUpTimerScreen.h"
#include "modules/base/screens/upgrade/CrystalHammerNeededTutorialViewModel.h"
#include "modules/base/screens/upgrade/UpgradeProviderBridge.h"
#include "modules/base/screens/upgrade/UpgradeScreens.h"
#include "modules/base/screens/upgrade/UpgradeStatistics.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallBaseScreens(Container& container) {
    container.Bind<IBuildMenu, BuildMenuViewModel>().To<BuildMenuViewModel>();
    container.BindSelf<BuildButtonViewModel>();
    container.BindSelf<CitizenTimerViewModel>();
    container.BindSelf<TaxMeterSubViewModel>();
    container.BindSelf<UpgradeViewModel>();
    container.BindSelf<UpgradeStatistics>();
    container.Bind<IUpgradeProvider>().To<UpgradeProviderBridge>().Eager();
    container.BindSelf<CrystalHammerNeededTutorialViewModel>();
    container.BindSelf<GreatHallLevelUpScreenViewModel>();

    InstallGreatHall(container);
    BindScreen<ReferralPopUpViewModel>(container, "ReferralPopup");
    container.Bind<IBaseScreen>().To<BuildMenuScreen>();
    container.Bind<IBaseScreen>().To<ForceBuilderHutScreen>();
    container.Bind<IBaseScreen>().To<BuildingInfoScreen>();
    container.Bind<IBaseScreen>().To<UpgradeScreen>();
    container.Bind<IBaseScreen>().To<HideCrystalHammerScreen>();
    container.Bind<IBaseScreen>().To<LevelUpScreen>();
    container.Bind<IBaseScreen>().To<ApplySpeedUpTimerScreen>();
}

} // namespace Palvo
