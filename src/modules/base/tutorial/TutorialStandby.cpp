#include "modules/base/tutorial/TutorialStandby.h"

#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/ITutorialStage.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "protocol/enumerations/Buildings.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"

#include <algorithm>

namespace Palvo {

void TutorialStandby::AddSteps() {
    const auto goOn = [this] {
        PutOutHud();
        if (_signal.CurrentState() != Step::None) RestAfterFrame(Step::TutorialBlank);
    };
    const auto goWhereExpected = [this] {
        _signal.Fire(Step(_screen.Tutorial.CurrentStage()->ExpectedNextLocalState()));
    };
    // A quick player has left what they are to leave, and after a new beginning it never was open.
    AddStep(
        Step::TutorialStandby,
        [this, goWhereExpected] {
            const Ref<ITutorialStage> stage = _screen.Tutorial.CurrentStage();
            if (stage && Step(stage->ExpectedNextLocalState()) == Step::PlayerBaseView && !IsAnythingOpen())
                goWhereExpected();
        },
        [this, goOn] {
            ShowNextCharacterText();
            goOn();
        });
    AddStep(
        Step::TutorialBuildBarracksStandby, [] {}, goOn);
}

bool TutorialStandby::IsAnythingOpen() const {
    return _screen.Editing->IsEditingBuilding() ||
           std::ranges::any_of(_screen.Main.GetActiveViews(), [this](const ViewModel* view) {
               return view != &_screen.Hud && view != &_screen.Panel && view != &_screen.Resources;
           });
}

} // namespace Palvo
