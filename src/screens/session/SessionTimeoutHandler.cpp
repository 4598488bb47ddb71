#include "screens/session/SessionTimeoutHandler.h"

#include "core/ITime.h"
#include "foundation/contracts/SessionSignals.h"
#include "screens/session/IGameResetManager.h"

namespace Palvo {

SessionTimeoutHandler::SessionTimeoutHandler(ResetSignal& resetSignal, ITime& time,
                                             IGameResetManager& gameResetManager)
    : _resetSignal(resetSignal), _time(time), _gameResetManager(gameResetManager) {}

void SessionTimeoutHandler::OnLostFocus() { _onLostFocusDate = _time.NtpUtcTime(); }

void SessionTimeoutHandler::OnGainedFocus() {
    if (!_onLostFocusDate || *_onLostFocusDate + TimeSpan::FromHours(1) >= _time.NtpUtcTime()) return;
    // The engine needs some frames to resume.
    PromiseTimerRunner::Run(_timer);
    _timer.WaitUntil(this, [](const TimeData& time) { return time.ElapsedUpdates > 5; }).Then(this, [this] {
        PromiseTimerRunner::Stop(_timer);
        _gameResetManager.RestartResetCounter();
        _resetSignal.Fire();
    });
}

} // namespace Palvo
