#include "modules/base/army/InstallBaseArmy.h"

#include "core/Container.h"
#include "modules/base/army/BarracksButtonViewModel.h"

namespace Palvo {

void InstallBaseArmy(Container& container) {
    container.Bind<BarracksButtonViewModel, IBuildingScreens>().To<BarracksButtonViewModel>();
}

} // namespace Palvo
