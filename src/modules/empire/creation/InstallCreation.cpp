/*
 * Registers this folder's view models with the container: one is bound as itself, the other as a
 * named screen with the look Over.
 */
#include "modules/empire/creation/InstallCreation.h"

#include "modules/empire/creation/EmpireEditDetailsViewModel.h"
#include "modules/empire/creation/EmpireFlagSelectionViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallCreation(Container& container) {
    container.BindSelf<EmpireEditDetailsViewModel>();
    BindScreen<EmpireFlagSelectionViewModel>(container, "EmpireFlagSelection", ScreenLook::Over);
}

} // namespace Palvo
