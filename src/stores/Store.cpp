#include "stores/Store.h"

#include "core/PromiseTimer.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {

void Store::FinishSetup() {
    _hasData = true;
    _isReloading = false;
    AnswerWaiting();
}

void Store::AnswerWaiting() { std::exchange(_setup, Promise<>()).Resolve(); }

void Store::ForgetSetup() {
    _hasData = false;
    _isReloading = false;
    _lastApplied = ++_lastStarted;
}

void Store::ForgetSetupAfter(LogoutSignal& logoutSignal) {
    logoutSignal.Subscribe(&_untilLogout, [this] {
        _untilLogout.Renew();
        ForgetSetup();
    });
}

Promise<> Store::RunRefresh(Refreshing refresh) {
    const unsigned number = ++_lastStarted;
    const auto isNews = [this, number] {
        if (number <= _lastApplied) return false;
        _lastApplied = number;
        return true;
    };
    return refresh(isNews).Catch(this, [this, refresh, number](const std::exception_ptr& error) {
        if (number == _lastStarted) {
            _isReloading = false;
            if (_hasData)
                AnswerWaiting();
            else
                TryAgainLater(refresh);
        }
        return Promise<>::Rejected(error);
    });
}

void Store::TryAgainLater(Refreshing refresh) {
    const unsigned number = _lastStarted;
    _timers.Wait(this, SecondsBetweenTries).Then(this, [this, refresh, number] {
        if (_hasData || number != _lastStarted) return;
        RunRefresh(refresh).Catch(this, [](const std::exception&) {}); // it has its own next try
    });
}

} // namespace Palvo
