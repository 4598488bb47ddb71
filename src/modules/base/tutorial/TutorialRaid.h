#pragma once

#include "core/Container.h"
#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class IBattleHandler;
class LetterboxViewModel;
class TutorialDefenseBattleHandler;
struct ToggleResourceBubbleSignal;

// The barbarians come as soon as there is a turret to meet them.
class TutorialRaid final : public BaseTutorial {
public:
    struct Needs {
        BaseTutorialScreen& Screen;
        LetterboxViewModel& Letterbox;
        IBattleHandler& BattleHandler;
        TutorialDefenseBattleHandler& Raid;
        ToggleResourceBubbleSignal& ToggleBubbles;
    };
    explicit TutorialRaid(const Needs& needs) : BaseTutorial(needs.Screen), _needs(needs) {}

    void Leave() override;
    bool MayLeave() const override;

private:
    void AddSteps() override;
    void WaitForTurret();
    void Attack();

    const Needs _needs;
    bool _isShouting = false; // the king of the barbarians
};

} // namespace Palvo
