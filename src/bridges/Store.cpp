#include "bridges/Store.h"

#include "core/PromiseTimer.h"

namespace Palvo {

void Store::FinishSetup() {
    _isSetup = true;
    std::exchange(_setup, Promise<>()).Resolve();
}

void Store::ForgetSetup() {
    _isSetup = false;
    ++_latestRefresh; // an answer that is still on its way belongs to the player who left
}

Promise<> Store::RunRefresh(Refreshing refresh) {
    const unsigned number = ++_latestRefresh;
    const auto isLatest = [this, number] { return number == _latestRefresh; };
    return refresh(isLatest).Catch(this, [this, refresh, isLatest](const std::exception_ptr& error) {
        if (isLatest() && !_isSetup) TryAgainLater(refresh);
        return Promise<>::Rejected(error);
    });
}

void Store::TryAgainLater(Refreshing refresh) {
    const unsigned number = _latestRefresh;
    _timers.Wait(this, SecondsBetweenTries).Then(this, [this, refresh, number] {
        if (_isSetup || number != _latestRefresh) return;
        RunRefresh(refresh).Catch(this, [](const std::exception&) {}); // it has its own next try
    });
}

} // namespace Palvo
