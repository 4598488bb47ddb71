#pragma once

#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class BaseHudViewModel;

// The player goes on by themselves, but nowhere else than the stage expects. What they open stays on show.
class TutorialStandby final : public BaseTutorial {
public:
    TutorialStandby(BaseViewStateSignal& signal, PromiseTimerRunner& timers, IDialogService& dialogs,
                    BaseHudViewModel& hud)
        : BaseTutorial(signal, timers, dialogs), _hud(hud) {}

private:
    void AddSteps() override;

    BaseHudViewModel& _hud;
};

} // namespace Palvo
