#include "modules/base/screens/charmory/InstallCharmory.h"

#include "modules/base/screens/charmory/CharmInfoViewModel.h"
#include "modules/base/screens/charmory/CharmoryViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

// Both listen before they are shown for the first time.
void InstallCharmory(Container& container) {
    container.BindSelf<CharmEntryViewModel::Needs>();
    container.BindSelf<CharmoryViewModel>().Eager();
    BindScreen<CharmoryViewModel>(container, "Charmory", ScreenLook::WithResources);
    BindScreen<CharmInfoViewModel>(container, "CharmInfo", ScreenLook::Over);
}

} // namespace Palvo
