#pragma once

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "core/Ref.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/ITutorialStage.h"
#include "screens/ScreenMachine.h"

#include <utility>

namespace Palvo {

// Lets tutorials lead through the screens of a module: a stage asks for one by its number, and gets it once
// the module rests in TutorialDynamic or TutorialBlank.
template <Enumeration State, class Own> class TutorialGuide final : private Owner {
public:
    TutorialGuide(ScreenMachine<State, Own>& machine, StateSignal<State>& signal, ITutorialService& tutorial,
                  IDialogService& dialogs, PromiseTimerRunner& timers)
        : _machine(machine), _signal(signal), _tutorial(tutorial), _dialogs(dialogs), _timers(timers) {
        tutorial.OnTutorialWantsSubState.Subscribe(this, &TutorialGuide::OnTutorialWantsSubState);
    }

    // Whoever has shown what the stage asked for says so.
    void Finish() {
        if (_watcher) _watcher->Finish();
    }
    // While a tutorial waits for the player, only the state that it expects can be entered.
    void ChangeStateWithTutorialLimits(State requested) {
        const Ref<ITutorialStage> stage = _tutorial.CurrentStage();
        const auto expected = State(stage->ExpectedNextLocalState());
        if (requested == expected) return _machine.ChangeState(requested);
        ShowStandardErrorText(_dialogs, stage->UserWarningDialog());
        Log::Trace("User attempting to enter the wrong state: " + ToString(requested) +
                       "\n Expected State: " + ToString(expected),
                   "");
    }

private:
    void OnTutorialWantsSubState(const Ref<TutorialWantSubStateWatcher>& watcher) {
        const Ref<ITutorialStage> stage = _tutorial.CurrentStage();
        if (!stage || stage->MainGameState() != _machine.Module()) return;
        _watcher = watcher;
        _timers
            .Until(this,
                   [this] {
                       const State now = _machine.CurrentState();
                       return (now == State::TutorialDynamic || now == State::TutorialBlank) &&
                              !_machine.IsInTransition();
                   })
            .Then(this, [this] { _signal.Fire(State(_tutorial.WantedSubState())); });
    }

    ScreenMachine<State, Own>& _machine;
    StateSignal<State>& _signal;
    ITutorialService& _tutorial;
    IDialogService& _dialogs;
    PromiseTimerRunner& _timers;
    Ref<TutorialWantSubStateWatcher> _watcher;
};

} // namespace Palvo
