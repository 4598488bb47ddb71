#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
}

namespace Palvo {

class ArmyFrameSubViewModel;
class IDialogService;
class ITutorialService;
class LoadingScreenViewModel;
class MainUIViewModel;
class MappingStateSignal;
class MatchmakingCutsceneController;
class MatchmakingOpponentViewModel;
class OpponentSearch;
class PromiseTimerRunner;
class ResourceBarsViewModel;
class Travel;

// Here the player has scouts look for an opponent, before a globe. A search belongs to the time the screen is
// open: whoever leaves it has ended it.
class MatchmakingViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(int, GoldCost)
    COMPUTED(bool, CanAfford)
    PROPERTY(bool, CanClickScoutButton, true)
    QUIET_PROPERTY(bool, IsGlobeShown, false) // else the map is still behind the page
    OWN_PROPERTY(bool, IsInTutorial, false)
    Q_PROPERTY(Palvo::ArmyFrameSubViewModel* ArmyFrameSubViewModel READ ArmyFrame CONSTANT)
    Q_PROPERTY(Palvo::MatchmakingOpponentViewModel* MatchmakingOpponentSubviewModel READ Opponent CONSTANT)
    Q_PROPERTY(Palvo::AlertIconViewModel* BarracksButtonAlertIcon READ BarracksIcon CONSTANT)
    Q_PROPERTY(Palvo::AlertIconViewModel* ScoutButtonAlertIcon READ ScoutIcon CONSTANT)
    TRIGGER(MatchmakingAnimationTrigger)
    TRIGGER(FoundPlayerAnimationTrigger)
    TRIGGER(StartOutroAnimationTrigger)
    TRIGGER(ReturnToIntroAnimationTrigger)
public:
    struct Needs {
        OpponentSearch& Search;
        MatchmakingCutsceneController& Globe;
        Palvo::ArmyFrameSubViewModel& ArmyFrame;
        MatchmakingOpponentViewModel& Opponent;
        MappingStateSignal& MappingSignal;
        Palvo::Travel& Travel;
        LoadingScreenViewModel& LoadingScreen;
        MainUIViewModel& Main;
        ResourceBarsViewModel& ResourceBars;
        ITutorialService& Tutorial;
        IDialogService& Dialogs;
        PromiseTimerRunner& Timers;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit MatchmakingViewModel(const Needs& needs);

    Promise<> SetupGlobe();
    // Ends the search as well.
    void RemoveCutsceneController();
    // Only guides light this badge, to point at the button.
    AlertIconViewModel& GetScoutButtonAlertIcon();

    Q_INVOKABLE void OnScoutButtonClicked();
    Q_INVOKABLE void OnExitButtonClicked();
    // The view's animations call these at their ends.
    Q_INVOKABLE void OnMatchmakingAnimationEnded() { _isAnimationOver = true; }
    Q_INVOKABLE void OnFadeOutCompleted() { _isFadeOutComplete = true; }

private:
    Palvo::ArmyFrameSubViewModel* ArmyFrame() const { return &_needs.ArmyFrame; }
    MatchmakingOpponentViewModel* Opponent() const { return &_needs.Opponent; }
    AlertIconViewModel* BarracksIcon() const { return _barracksIcon.get(); }
    AlertIconViewModel* ScoutIcon() const { return _scoutIcon.get(); }

    void Search();
    void ReturnToIntro();
    void Present(const Ref<BaseInfo>& opponent, float seconds);
    void Leave(const Ref<BaseInfo>& opponent);
    Promise<> WaitFor(const bool& isOver);

    const Needs _needs;
    const Owned<AlertIconViewModel> _barracksIcon, _scoutIcon;
    Scope _search;
    bool _isAnimationOver = false;
    bool _isFadeOutComplete = false;
};

} // namespace Palvo
