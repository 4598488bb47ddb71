#pragma once

#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

// The buttons of the base come one by one, and what is to be pressed next is pointed at.
class TutorialButtons final : public BaseTutorial {
public:
    explicit TutorialButtons(BaseTutorialScreen& screen) : BaseTutorial(screen) {}

private:
    void AddSteps() override;
};

} // namespace Palvo
