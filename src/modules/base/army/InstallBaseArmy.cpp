#include "modules/base/army/InstallBaseArmy.h"

#include "core/Container.h"
#include "modules/base/army/ArmyBubbles.h"
#include "modules/base/army/BarracksButtonViewModel.h"

namespace Palvo {

void InstallBaseArmy(Container& container) {
    container.Bind<BarracksButtonViewModel, IBuildingScreens>().To<BarracksButtonViewModel>();
    container.Bind<IBuildingBubbles>().To<ArmyBubbles>();
}

} // namespace Palvo
