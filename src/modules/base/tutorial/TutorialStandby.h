#pragma once

#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class BaseHudViewModel;
class IDialogService;

// The player goes on by themselves, but nowhere else than the stage expects. What they open stays on show.
class TutorialStandby final : public BaseTutorial {
public:
    TutorialStandby(BaseViewStateSignal& signal, PromiseTimerRunner& timers, BaseHudViewModel& hud,
                    IDialogService& dialogs)
        : BaseTutorial(signal, timers), _hud(hud), _dialogs(dialogs) {}

private:
    void AddSteps() override;

    BaseHudViewModel& _hud;
    IDialogService& _dialogs;
};

} // namespace Palvo
