#include "modules/base/tutorial/TutorialTurret.h"

#include "core/PromiseTimer.h"
#include "modules/base/overlays/TimerViewModel.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

void TutorialTurret::AddSteps() {
    for (const Step step : {Step::TutorialBarbariansIncoming, Step::TutorialBuildMenuTurret})
        RequireToBuild(step, Type::Turret);
    AddInvitation(Step::TutorialBarbariansIncoming, [this] {
        _timer.SetTimeleft(59);
        PointAtBuild();
        _screen.Main.AddView(_timer);
        _timers.Until(&_step, [this] { return _timer.GetTimeleft() < 1; }).Then(&_step, [this] {
            _dialogs.ShowText("Hurry! Enemies are coming", 2, false, NoticeHeight);
            RestAfterFrame(Step::TutorialBlank);
        });
    });
    AddStep(Step::TutorialBuildMenuTurret, [this] { Offer(Type::Turret, BuildMenuTab::Defense); });
    AddPlacing(Step::TutorialEditingBase, Step::TutorialDynamic);
}

} // namespace Palvo
