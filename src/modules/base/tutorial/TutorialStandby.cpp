#include "modules/base/tutorial/TutorialStandby.h"

#include "foundation/contracts/IDialogService.h"
#include "modules/base/view/BaseHudViewModel.h"

namespace Palvo {

void TutorialStandby::AddSteps() {
    AddStep(
        BaseViewState::TutorialStandby, [] {},
        [this] {
            _dialogs.ShowNextCharacterText().Catch(this, [](const std::exception&) {}); // there may be none
            for (AlertIconViewModel* icon : {&_hud.GetWorldButton()->WorldButtonAlertIcon(),
                                             _hud.GetBuildButton()->GetBuildButtonAlertIcon(),
                                             _hud.GetBarracksButton()->GetBarracksButtonAlertIcon()}) {
                icon->SetParentOverride(false);
                icon->SetShowArrow(false);
            }
            RestAfterFrame(BaseViewState::TutorialBlank);
        });
}

} // namespace Palvo
