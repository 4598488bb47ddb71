#include "screens/army/InstallArmy.h"

#include "core/Container.h"
#include "screens/army/Armory.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/BarracksHandler.h"
#include "screens/army/BarracksScreens.h"
#include "screens/army/BarracksViewModel.h"

namespace Palvo {

void InstallArmy(Container& container) {
    container
        .BindEach<BarracksExitIntentSignal, StrongholdWarEntryIntentSignal, SoldierInfoViewModelUpdateSignal,
                  TrainingCardSelectedSignal, SpellInfoViewModelSetupSignal>();
    container.BindEach<Armory, RecruitServices, NewCardsViewModel::Needs>();
    container.Bind<BarracksRecruitingQueueViewModel, IBarracksRecruitingQueue, ITickable>()
        .To<BarracksRecruitingQueueViewModel>();
    container.Bind<BarracksViewModel, ITickable>().To<BarracksViewModel>();
    container.Bind<IBarracksHandler, IInitializable, ITickable>().To<BarracksHandler>();
    container.Bind<IScreen>().To<BarracksScreen>();
}

} // namespace Palvo
