/*
 * Keeps the player in the build menu while a Builder Hut can be built. Enter points at the hut,
 * speaks through a dialog and then shows the menu. LetsGo holds back a move to another state until
 * the hut's entry has answered whether it can be built, and fires the move again if it cannot.
 * Pending work hangs on _visit, which Exit renews.
 */
#include "modules/base/screens/build_menu/ForceBuilderHutScreen.h"

#include "api/records/base/ParcelBuilding.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "protocol/enumerations/Buildings.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"
#include "ui/Texts.h"

namespace Palvo {

void ForceBuilderHutScreen::Enter(BaseViewState) {
    _isFree = false;
    PointAtHut(true);
    _main.RemoveAllViews();
    // Finally brings up the menu even if the text or the dialog fails, so the player is not left
    // with the views removed above.
    GetTextOr(_texts, &_visit, "ForceBuildBuilderHut.Dialog",
              "Your <color=orange>builders</color> now have a home. Place the <color=orange>Builder "
              "Hut</color> in your base now.")
        .Then(&_visit,
              [this](const std::string& text) {
                  return _dialogs.ShowCharacterText(
                      {PageSpokenBy(CharacterPortraitEnum::ElderTreeDefault, text)});
              })
        .Finally(&_visit, [this] { ShowMenu(); });
}

void ForceBuilderHutScreen::ShowMenu() {
    _buildMenu.RefreshBuildMenuEntryAffordabilityText();
    _main.SetActiveViews({&_buildMenu});
    _buildMenu.UpdateTab();
}

void ForceBuilderHutScreen::Exit(BaseViewState) {
    _visit.Renew();
    // The menu is shared with other screens, so the marks set by Enter are taken off again here.
    PointAtHut(false);
}

void ForceBuilderHutScreen::PointAtHut(bool isPointedAt) {
    _buildMenu.SetTabAlertIconActive(BuildMenuTab::Base, isPointedAt);
    // The menu may have no entry for the hut; then the tab alone is marked.
    if (const BuildListEntryViewModel* hut = Hut())
        hut->GetPurchaseButtonAlertIcon()->SetParentOverride(isPointedAt);
}

BuildListEntryViewModel* ForceBuilderHutScreen::Hut() const {
    return _buildMenu.Find(ParcelBuildingTypeEnum::BuilderHut);
}

// The hut is chosen in the menu and placed like any building. Should that have become impossible, the player
// goes on.
bool ForceBuilderHutScreen::LetsGo(BaseViewState next) {
    BuildListEntryViewModel* hut = Hut();
    // Placing the hut happens in EditingBase, so that move passes at once.
    if (next == BaseViewState::EditingBase || !hut || _isFree) return true;
    _stateSignal.SetCurrentState(State()); // the menu goes on selling
    // A failed check counts as not buildable, which lets the player go.
    hut->CanBuildNow()
        .Catch(&_visit, [](const std::exception&) { return false; })
        .Then(&_visit, [this, next](bool canBuild) {
            // Set before firing, because the repeated move comes through LetsGo again and must
            // pass there.
            _isFree = !canBuild;
            if (_isFree) return _stateSignal.Fire(next);
            _notices.Show("NotEnoughBuilders.MustBuildBuilderHut", "You must first build a builder hut!");
        });
    return false;
}

} // namespace Palvo
