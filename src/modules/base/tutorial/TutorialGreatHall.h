#pragma once

#include "core/GridPosition.h"
#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class UpgradeViewModel;
struct OnBaseNodeClicked;

// The player upgrades the great hall.
class TutorialGreatHall final : public BaseTutorial {
public:
    struct Needs {
        BaseTutorialScreen& Screen;
        OnBaseNodeClicked& Clicked;
        UpgradeViewModel& Upgrade;
    };
    explicit TutorialGreatHall(const Needs& needs) : BaseTutorial(needs.Screen), _needs(needs) {}

    void Leave() override;

private:
    void AddSteps() override;
    void PointAtHall();
    void StopPointingAtHall();
    void CheckForGreatHallClick(GridPosition cell);
    void WaitForUpgrade();
    AlertIconViewModel* HallIcon() const; // over the building, or none

    const Needs _needs;
    Scope _clicks;
};

} // namespace Palvo
