#pragma once

#include "core/PromiseTimer.h"
#include "core/Signal.h"
#include "core/StateMachine.h"
#include "core/StateSignal.h"
#include "foundation/contracts/IDialogService.h"

#include <functional>
#include <map>
#include <set>
#include <utility>

namespace Palvo {

// Some of the steps that tutorials take in a module. A stage asks for each by its state, and waits until it
// is over. A step rests in TutorialDynamic, in which nothing surrounds the scene, or in TutorialBlank, which
// keeps what it has shown. The module's machine finds those that are bound:
//
//     container.Bind<TutorialSteps<BaseViewState>>().To<TutorialRaid>();
template <Enumeration State> class TutorialSteps : protected Owner {
public:
    using Action = std::function<void()>;
    using Add = std::function<void(State, typename StateMachine<State>::Operations)>;
    // Whether the player can do something now.
    using Question = std::function<Promise<bool>()>;

    virtual ~TutorialSteps() = default;

    // What the player can do may have changed: only then is a step asked again whether they still can.
    Event<> OnMeansChanged;

    // The second function is called whenever a step is over, the third when nothing is left for the player to
    // do, although a standby follows.
    void AddTo(Add add, Action finish, Action endTask) {
        _add = std::move(add);
        _finish = std::move(finish);
        _endTask = std::move(endTask);
        AddSteps();
    }
    // The player leaves the module, or it is loaded anew.
    virtual void Leave() { _step.Renew(); }
    // Whether a step sends the player to a screen. They cannot go anywhere else from it.
    bool Invites(State step, State screen) const { return _invitations.contains({step, screen}); }
    // What a step asks of the player; none if everybody can do it.
    Question TaskOf(State step) const {
        const auto task = _tasks.find(step);
        return task == _tasks.end() ? nullptr : task->second;
    }
    // Whether the player may go there.
    virtual bool LetsGo(State /*from*/, State /*to*/) { return true; }
    virtual bool MayLeave() const { return true; } // else the player would lose something

protected:
    TutorialSteps(StateSignal<State>& signal, PromiseTimerRunner& timers, IDialogService& dialogs)
        : _signal(signal), _timers(timers), _dialogs(dialogs) {}

    virtual void AddSteps() = 0;
    void AddStep(
        State state, Action enter, Action exit = [] {}) {
        AddBeginning(state, std::move(enter), [this, exit = std::move(exit)] {
            exit();
            _finish();
        });
    }
    void Finish() { _finish(); }
    // A step that ends later: by another one, or by Finish().
    void AddBeginning(State state, Action enter, Action exit) {
        _add(state, {.Enter = std::move(enter), .Exit = [this, exit = std::move(exit)] {
                         _step.Renew();
                         exit();
                     }});
    }
    // A step that rests as soon as it has acted.
    void AddMoment(State state, Action act, State rest = State::TutorialBlank) {
        AddStep(state, [this, act = std::move(act), rest] {
            act();
            RestAfterFrame(rest);
        });
    }
    void Invite(State step, State screen) { _invitations.emplace(step, screen); }
    // What a step needs the player to do. Whoever can't is led past it, and past the standby behind it: at
    // once, or as soon as they can't any more.
    void Require(State step, Question canBeDone) { _tasks[step] = std::move(canBeDone); }
    void EndTask() { _endTask(); }
    void RestAfterFrame(State rest) {
        _timers.Wait(&_step, 0).Then(&_step, [this, rest] { _signal.Fire(rest); });
    }
    void ShowNextCharacterText() { // if there is one
        _dialogs.ShowNextCharacterText().Catch(this, [](const std::exception&) {});
    }

    StateSignal<State>& _signal;
    PromiseTimerRunner& _timers;
    IDialogService& _dialogs;
    Scope _step; // what waits for one step ends with it

private:
    Add _add;
    Action _finish, _endTask;
    std::map<State, Question> _tasks;
    std::set<std::pair<State, State>> _invitations;
};

} // namespace Palvo
