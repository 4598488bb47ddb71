/*
 * Opens the build menu with fresh prices and a sorted tab, and clears up the alerts on leaving.
 */
#include "modules/base/screens/build_menu/BuildMenuScreen.h"

#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void BuildMenuScreen::Enter(BaseViewState) {
    _buildMenu.RefreshBuildMenuEntryAffordabilityText();
    _main.SetActiveViews({&_buildMenu, &_resourceBars});
    _buildMenu.UpdateTab();
}

// SelectTab registers the open tab's alerts for dismissal; taking back those of each tab saves
// asking which was open.
void BuildMenuScreen::Exit(BaseViewState) {
    for (const BuildMenuTab tab : {BuildMenuTab::Defense, BuildMenuTab::Resource, BuildMenuTab::Base})
        _alertIcons.RemoveFromDismissOnActivation(_buildMenu.TabAlertIcon(tab).AlertTypes());
}

} // namespace Palvo
