#include "screens/speed_up/InstallSpeedUp.h"

#include "core/Container.h"
#include "screens/Screen.h"
#include "screens/speed_up/ApplySpeedUpTimerViewModel.h"
#include "screens/speed_up/SpeedUpService.h"

namespace Palvo {

void InstallSpeedUp(Container& container) {
    container.Bind<ISpeedUpService, IInitializable>().To<SpeedUpService>();
    BindScreen<ApplySpeedUpTimerViewModel>(container, "ApplySpeedUpTimer");
}

} // namespace Palvo
