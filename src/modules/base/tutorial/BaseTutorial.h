#pragma once

#include "core/Owner.h"
#include "modules/base/contracts/IBaseScreen.h"
#include "screens/ScreenMachine.h"

#include <functional>

namespace Palvo {

class BaseViewStateSignal;
class IDialogService;
class PromiseTimerRunner;

// Some of the steps that tutorials take in the base view. A stage asks for each by its state, and waits until
// it is over. A step rests in TutorialDynamic, in which nothing surrounds the base, or in TutorialBlank,
// which keeps what it has shown. Whoever binds one as BaseTutorial adds its steps to the base view.
class BaseTutorial : protected Owner {
public:
    using Machine = ScreenMachine<BaseViewState, IBaseScreen>;
    virtual ~BaseTutorial() = default;

    // The function is called whenever a step is over.
    void AddTo(Machine& machine, std::function<void()> finish);
    // The player leaves the base, or it is loaded anew.
    virtual void Leave() { _step.Renew(); }

protected:
    BaseTutorial(BaseViewStateSignal& signal, PromiseTimerRunner& timers, IDialogService& dialogs)
        : _signal(signal), _timers(timers), _dialogs(dialogs) {}

    virtual void AddSteps() = 0;
    void AddStep(
        BaseViewState state, std::function<void()> enter, std::function<void()> exit = [] {});
    void RestAfterFrame(BaseViewState rest);
    void ShowNextCharacterText(); // if there is one

    BaseViewStateSignal& _signal;
    PromiseTimerRunner& _timers;
    IDialogService& _dialogs;
    Scope _step; // what waits for one step ends with it

private:
    Machine* _machine = nullptr;
    std::function<void()> _finish;
};

} // namespace Palvo
