#include "modules/base/tutorial/TutorialStandby.h"

#include "modules/base/view/BaseHudViewModel.h"

namespace Palvo {

void TutorialStandby::AddSteps() {
    AddStep(
        BaseViewState::TutorialStandby, [] {},
        [this] {
            ShowNextCharacterText();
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
