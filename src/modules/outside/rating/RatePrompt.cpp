#include "modules/outside/rating/RatePrompt.h"

#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "ui/MainCanvases.h"
#include "ui/contracts/ILoadingScreenService.h"

namespace Palvo {

RatePrompt::RatePrompt(const Needs& needs) : _needs(needs) {
    _needs.BaseState.Subscribe(this, [this](BaseViewState state) {
        _arrival.Renew();
        if (state != BaseViewState::PlayerBaseView || _needs.Settings.RateGameAtTime() >= PalvoTime::UtcNow())
            return;
        _needs.Timers.While(&_arrival, [this] { return _needs.Loading.IsActive(); })
            .Then(&_arrival, [this] { return _needs.Timers.Wait(&_arrival, 1); })
            // Whoever was attacked reads of that first.
            .Then(&_arrival,
                  [this] {
                      return _needs.Timers.While(
                          &_arrival, [this] { return !_needs.Popups.GetActiveViews().isEmpty(); });
                  })
            .Then(this, [this] { Ask(); });
    });
}

void RatePrompt::Ask() {
    if (!_needs.Tutorial.IsInTutorial()) _needs.BaseState.Fire(BaseViewState::AskToRateGame);
}

} // namespace Palvo
