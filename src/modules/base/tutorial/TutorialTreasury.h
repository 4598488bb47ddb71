#pragma once

#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

struct ToggleResourceBubbleSignal;

// The player builds a treasury, or a mortar, and then looks at the world.
class TutorialTreasury final : public BaseTutorial {
public:
    TutorialTreasury(BaseTutorialScreen& screen, ToggleResourceBubbleSignal& toggleBubbles)
        : BaseTutorial(screen), _toggleBubbles(toggleBubbles) {}

private:
    void AddSteps() override;

    ToggleResourceBubbleSignal& _toggleBubbles;
};

} // namespace Palvo
