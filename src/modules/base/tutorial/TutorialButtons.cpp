#include "modules/base/tutorial/TutorialButtons.h"

#include "modules/base/view/BaseHudViewModel.h"
#include "protocol/enumerations/Buildings.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"

namespace Palvo {

void TutorialButtons::AddSteps() {
    const auto showBarracks = [this] {
        ShowButton("Barracks");
        _screen.Hud.GetBarracksButton()->SetBarracksButtonActive(true);
    };
    const auto showBuild = [this] {
        ShowButton("Build");
        Light(*_screen.Hud.GetBuildButton()->GetBuildButtonAlertIcon());
    };

    AddMoment(Step::TutorialResourceBarsAppear, [this] { _screen.Main.AddView(_screen.Resources); });
    AddMoment(Step::TutorialWorldButtonAppears, [this] { ShowButton("World"); });
    AddMoment(Step::TutorialBuildButtonAppears, [this] { ShowButton("Build"); });
    AddMoment(Step::TutorialBarracksButtonAppears, showBarracks);
    AddMoment(Step::TutorialWorldButtonAlert, [this] {
        ShowOnlyButton("World");
        Light(_screen.Hud.GetWorldButton()->WorldButtonAlertIcon());
    });
    AddMoment(Step::TutorialBuildButtonAlert, showBuild);
    AddMoment(Step::TutorialBarracksButtonAlert, [this, showBarracks] {
        showBarracks();
        Light(*_screen.Hud.GetBarracksButton()->GetBarracksButtonAlertIcon());
    });
    RequireToBuild(Step::TutorialBarracksBuildButtonAlert, Type::Barrack);
    AddInvitation(Step::TutorialBarracksBuildButtonAlert, showBuild);
    // Outposts have no button here any more.
    AddMoment(Step::TutorialOutpostsButtonAppears, [] {});
    AddMoment(Step::TutorialOutpostsButtonAlert, [] {});
}

} // namespace Palvo
