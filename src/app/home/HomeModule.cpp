/*
 * Starts a refresh of the home view, then makes it active with the resource bars and the exit
 * question; leaving removes all views.
 */
#include "app/home/HomeModule.h"

#include "app/home/HomeViewModel.h"
#include "app/main/MainScreens.h"
#include "app/session/BackButton.h"
#include "modules/main/resource_bars/ResourceBarsViewModel.h"

namespace Palvo {

void HomeModule::SetToInit() {
    _home.Refresh();
    _mainUIViewModel.SetActiveViews({&_home, &_resourceBars, &_exitQuestion});
}

void HomeModule::SetToNone() { _mainUIViewModel.RemoveAllViews(); }

} // namespace Palvo
