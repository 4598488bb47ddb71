#include "modules/empire/chest/InstallChest.h"

#include "modules/empire/chest/EmpireEventDetailsViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallChest(Container& container) {
    container.BindSelf<EmpireChestDetailsPopupViewModel>();
    BindScreen<EmpireEventDetailsViewModel>(container, "EmpireEventDetails");
    BindSameScreen<EmpireEventDetailsViewModel>(container, "UpcomingEmpireEvent");
}

} // namespace Palvo
