/*
 * Shows the arrival screen with its companions when the module starts, and takes all views away
 * when it ends.
 */
#include "modules/map/HomeModule.h"

#include "modules/map/HomeViewModel.h"
#include "screens/main/MainScreens.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/session/BackButton.h"

namespace Palvo {

void HomeModule::SetToInit() {
    // Refreshed first, so that the screen does not appear with old values.
    _home.Refresh();
    _mainUIViewModel.SetActiveViews({&_home, &_resourceBars, &_exitQuestion});
}

void HomeModule::SetToNone() { _mainUIViewModel.RemoveAllViews(); }

} // namespace Palvo
