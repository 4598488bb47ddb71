/*
 * Binds the donation panel, the rebuild page and the city screen that drives them.
 */
#include "modules/empire/donations/InstallDonations.h"

#include "core/Container.h"
#include "modules/empire/donations/ImperialCityRebuildViewModel.h"
#include "modules/empire/donations/RebuildScreen.h"

namespace Palvo {

void InstallDonations(Container& container) {
    // Also bound as ITickable, since the panel's amount changes only in Tick.
    container.Bind<ImperialCityRebuildDonateViewModel, ITickable>().To<ImperialCityRebuildDonateViewModel>();
    container.BindSelf<ImperialCityRebuildViewModel>();
    container.Bind<IEmpireCityScreen>().To<RebuildScreen>();
}

} // namespace Palvo
