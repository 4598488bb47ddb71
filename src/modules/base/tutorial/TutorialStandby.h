#pragma once

#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

// The player goes on by themselves, but nowhere else than the stage expects. What they open stays on show.
class TutorialStandby final : public BaseTutorial {
public:
    explicit TutorialStandby(BaseTutorialScreen& screen) : BaseTutorial(screen) {}

private:
    void AddSteps() override;
    bool IsAnythingOpen() const; // that the player could leave
};

} // namespace Palvo
