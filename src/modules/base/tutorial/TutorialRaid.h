#pragma once

#include "core/Container.h"
#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class BaseViewCamera;
class IBaseBuildingController;
class IBaseViewer;
class IBattleHandler;
class IDialogService;
class IEditingBase;
class LetterboxViewModel;
class TutorialDefenseBattleHandler;
struct ToggleResourceBubbleSignal;

// The barbarians come as soon as there is a turret to meet them.
class TutorialRaid final : public BaseTutorial {
public:
    struct Needs {
        BaseViewStateSignal& Signal;
        PromiseTimerRunner& Timers;
        MainUIViewModel& Main;
        LetterboxViewModel& Letterbox;
        IDialogService& Dialogs;
        Lazy<IEditingBase> EditingBase;
        IBaseViewer& BaseViewer;
        BaseViewCamera& Camera;
        IBattleHandler& BattleHandler;
        TutorialDefenseBattleHandler& Raid;
        ToggleResourceBubbleSignal& ToggleBubbles;
    };
    explicit TutorialRaid(const Needs& needs)
        : BaseTutorial(needs.Signal, needs.Timers, needs.Dialogs), _needs(needs) {}

    void Leave() override;

private:
    void AddSteps() override;
    IBaseBuildingController* FindTurret() const;
    void WaitForTurret();
    void Attack();
    void Skip();

    const Needs _needs;
    Scope _visit;
    bool _isShouting = false; // the king of the barbarians
};

} // namespace Palvo
