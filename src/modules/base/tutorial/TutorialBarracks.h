#pragma once

#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class BarracksRecruitingQueueViewModel;
class BarracksViewModel;
class BaseviewHandGestureViewModel;
class ErrorNotices;
class IArmyProvider;

// The player builds barracks, finds nobody in them, and comes back with a card to recruit ten axemen.
class TutorialBarracks final : public BaseTutorial {
public:
    struct Needs {
        BaseTutorialScreen& Screen;
        BarracksViewModel& Barracks;
        BaseviewHandGestureViewModel& Hand;
        IArmyProvider& Army;
        ErrorNotices& Notices;
    };
    explicit TutorialBarracks(const Needs& needs) : BaseTutorial(needs.Screen), _needs(needs) {}

    // Nobody leaves the barracks without an army.
    bool LetsGo(Step from, Step to) override;

private:
    void AddSteps() override;
    void AddBuilding();
    void AddRecruiting();
    void ShowFirstCard();
    Promise<bool> CanGetArmy();
    bool IsOpen() const;
    const BarracksRecruitingQueueViewModel& Queue() const;
    bool IsTraining() const;
    bool HasArmy() const;
    bool IsArmyKnown() const; // to the server, which may refuse recruits
    bool CanRecruit() const;  // one more

    const Needs _needs;
};

} // namespace Palvo
