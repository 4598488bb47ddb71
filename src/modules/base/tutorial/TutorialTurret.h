#pragma once

#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class TimerViewModel;

// The barbarians are coming: the player has a minute to build a turret.
class TutorialTurret final : public BaseTutorial {
public:
    TutorialTurret(BaseTutorialScreen& screen, TimerViewModel& timer) : BaseTutorial(screen), _timer(timer) {}

private:
    void AddSteps() override;

    TimerViewModel& _timer;
};

} // namespace Palvo
