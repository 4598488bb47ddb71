/*
 * Puts the building view on the main UI when the player enters the info or the upgrade screen and
 * takes it off on leaving. Both screens share one view model, so each sets the mode before the
 * provider's Setup. The last screen takes the hammer tutorial away and fires the upgrade state
 * again.
 */
#include "modules/base/screens/upgrade/UpgradeScreens.h"

#include "foundation/AttributionEvents.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "modules/base/data/upgrades/CrystalHammerRequiredChecker.h"
#include "modules/base/screens/upgrade/CrystalHammerNeededTutorialViewModel.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void BuildingInfoScreen::Enter(BaseViewState) {
    _upgrade.SetIsUpgrading(false);
    _upgradeProvider.Setup();
    _main.AddView(_upgrade);
}
void BuildingInfoScreen::Exit(BaseViewState) { _main.RemoveView(_upgrade); }

void UpgradeScreen::Enter(BaseViewState) {
    _upgrade.SetIsUpgrading(true);
    _upgradeProvider.Setup();
    _main.SetActiveViews({&_upgrade, &_resourceBars});
    // The answer may come after the player has left. It is tied to the visit, which Exit renews,
    // so that it can't bring the tutorial up over another screen.
    _hammerChecker.CheckMiniTutorialAlert()
        .Then(&_visit,
              [this](bool isDue) {
                  if (isDue) _main.SetActiveViews({&_upgrade, &_hammerTutorial});
              })
        .Catch(&_visit, [](const std::exception&) {}); // the upgrade takes no hammer
}
void UpgradeScreen::Exit(BaseViewState) {
    _visit.Renew();
    _main.RemoveView(_upgrade);
}

void HideCrystalHammerScreen::Enter(BaseViewState) {
    _main.RemoveView(_hammerTutorial);
    _alertIcons.DismissAlertIcons({AlertTypeEnum::MaterialRequirementsMiniTutorial});
    _stateSignal.Fire(BaseViewState::Upgrade);
    AttributionEvents::Log("CrystalHammerTutorialFinished");
}

} // namespace Palvo
