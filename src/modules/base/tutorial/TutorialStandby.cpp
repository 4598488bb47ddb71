#include "modules/base/tutorial/TutorialStandby.h"

#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/ITutorialStage.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

void TutorialStandby::AddSteps() {
    const auto goOn = [this] {
        PutOutHud();
        if (_signal.CurrentState() != Step::None) RestAfterFrame(Step::TutorialBlank);
    };
    AddStep(
        Step::TutorialStandby, [] {},
        [this, goOn] {
            ShowNextCharacterText();
            goOn();
        });
    // Barracks are there when the player comes back to this.
    AddStep(
        Step::TutorialBuildBarracksStandby,
        [this] {
            if (Find(Type::Barrack))
                _signal.Fire(Step(_screen.Tutorial.CurrentStage()->ExpectedNextLocalState()));
        },
        goOn);
}

} // namespace Palvo
