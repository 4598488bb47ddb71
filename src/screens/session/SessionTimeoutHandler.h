#pragma once

#include "core/DateTime.h"
#include "core/Owner.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IApplicationFocusHandler.h"

#include <optional>

namespace Palvo {

class IGameResetManager;
class ITime;
struct ResetSignal;

// Restarts the client when the player comes back after more than an hour.
class SessionTimeoutHandler final : public IApplicationFocusHandler, private Owner {
public:
    SessionTimeoutHandler(ResetSignal& resetSignal, ITime& time, IGameResetManager& gameResetManager);

    void OnGainedFocus() override;
    void OnLostFocus() override;

private:
    ResetSignal& _resetSignal;
    ITime& _time;
    IGameResetManager& _gameResetManager;
    PromiseTimer _timer;
    std::optional<DateTime> _onLostFocusDate;
};

} // namespace Palvo
