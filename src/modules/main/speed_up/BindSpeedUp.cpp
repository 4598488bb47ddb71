/*
 * Registers the speed-up service, which also takes part in initialization, and the view model that
 * lists the timers.
 */
#include "modules/main/speed_up/BindSpeedUp.h"

#include "core/Container.h"
#include "modules/contracts/EmpireCityState.h"
#include "modules/contracts/MappingState.h"
#include "modules/main/speed_up/ApplySpeedUpTimerViewModel.h"
#include "modules/main/speed_up/PlainRecruitingQueueViewModel.h"
#include "modules/main/speed_up/SpeedUpService.h"

namespace Palvo {

void BindSpeedUp(Container& container) {
    container.Bind<ISpeedUpService, IInitializable>().To<SpeedUpService>();
    container.BindSelf<ApplySpeedUpTimerViewModel>();
    container.Bind<IBarracksHandler, IBarracksRecruitingQueue>()
        .To<PlainRecruitingQueueViewModel>()
        .StandIn();
    // The modules that the signals belong to bind them as well.
    container.BindSelf<MappingStateSignal>().StandIn();
    container.BindSelf<EmpireCityStateSignal>().StandIn();
}

} // namespace Palvo
