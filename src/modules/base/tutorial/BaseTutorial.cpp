#include "modules/base/tutorial/BaseTutorial.h"

#include "core/PromiseTimer.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

void BaseTutorial::AddTo(Machine& machine, std::function<void()> finish) {
    _machine = &machine;
    _finish = std::move(finish);
    AddSteps();
}

void BaseTutorial::AddStep(BaseViewState state, std::function<void()> enter, std::function<void()> exit) {
    _machine->On(state, {.Enter = std::move(enter), .Exit = [this, exit = std::move(exit)] {
                             _step.Renew();
                             exit();
                             _finish();
                         }});
}

void BaseTutorial::RestAfterFrame(BaseViewState rest) {
    _timers.Wait(&_step, 0).Then(&_step, [this, rest] { _signal.Fire(rest); });
}

void BaseTutorial::ShowNextCharacterText() {
    _dialogs.ShowNextCharacterText().Catch(this, [](const std::exception&) {});
}

} // namespace Palvo
