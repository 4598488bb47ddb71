#include "screens/army/InstallArmy.h"

#include "core/Container.h"
#include "screens/Screen.h"
#include "screens/army/Armory.h"
#include "screens/army/ArmyAdapters.h"
#include "screens/army/ArmyFrameSubViewModel.h"
#include "screens/army/ArmyScreens.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/BarracksHandler.h"
#include "screens/army/BarracksViewModel.h"
#include "screens/army/NewUnitDiscoveredViewModel.h"
#include "screens/army/SoldierInfoViewModel.h"
#include "screens/army/SpellInfoViewModel.h"
#include "screens/army/TrainingGroundViewModel.h"
#include "screens/army/TroopUpgradingViewModel.h"

namespace Palvo {

void InstallArmy(Container& container) {
    container
        .BindEach<BarracksExitIntentSignal, StrongholdWarEntryIntentSignal, SpellInfoViewModelSetupSignal>();
    container.BindEach<Armory, RecruitServices, NewCardsViewModel::Needs, TrainingServices,
                       TrainingGroundViewModel, SoldierInfoViewModel, ArmyFrameSubViewModel,
                       NewUnitDiscoveredViewModel>();
    container.Bind<AdapterSet>().To<ArmyAdapters>();
    container.Bind<BarracksRecruitingQueueViewModel, IBarracksRecruitingQueue, ITickable>()
        .To<BarracksRecruitingQueueViewModel>();
    container.Bind<BarracksViewModel, ITickable>().To<BarracksViewModel>();
    container.Bind<IBarracksHandler, IInitializable, ITickable>().To<BarracksHandler>();
    container.Bind<IScreen>().To<BarracksScreen>();
    container.Bind<IScreen>().To<TrainingGroundScreen>();
    container.Bind<IScreen>().To<SoldierInfoScreen>();
    container.Bind<IScreen>().To<TroopUpgradeScreen>();
    BindScreen<SpellInfoViewModel>(container, "SpellInfo", ScreenLook::Over);
    BindScreen<TroopUpgradingViewModel>(container, "TroopUpgrading", ScreenLook::Over);
}

} // namespace Palvo
