#include "stores/Store.h"

#include "core/PromiseTimer.h"
#include "foundation/contracts/SessionSignals.h"

#include <algorithm>

namespace Palvo {

void Store::FinishSetup() {
    _tries.Stop();
    MakeDo();
}

void Store::MakeDo() {
    _hasData = true;
    EndReload();
    AnswerWaiting();
}

void Store::AnswerWaiting() { std::exchange(_setup, Promise<>()).Resolve(); }

void Store::ForgetSetup() {
    _hasData = false;
    EndReload();
    _tries.Stop();
    _lastApplied = ++_lastStarted;
    ++_lastBegun;
}

void Store::ForgetSetupAfter(LogoutSignal& logoutSignal) {
    logoutSignal.Subscribe(&_untilLogout, [this] {
        _untilLogout.Renew();
        ForgetSetup();
    });
}

void Store::BeginReload() {
    if (std::exchange(_isReloading, true)) return; // those who wait since then wait no longer for this one
    _timers.Wait(&_reload, LongestReload).Then(&_reload, [this] {
        if (_hasData) MakeDo();
    });
}

void Store::EndReload() {
    _isReloading = false;
    _reload.Renew();
}

Promise<> Store::BeginRefresh(const Refreshing& refresh) {
    _tries.Stop(); // this one takes their place
    const unsigned number = ++_lastBegun;
    return RunRefresh(refresh).Catch(this, [this, refresh, number](const std::exception_ptr& error) {
        if (number == _lastBegun) _tries.Begin([this, refresh] { return RunRefresh(refresh); });
        return Promise<>::Rejected(error);
    });
}

Promise<> Store::RunRefresh(const Refreshing& refresh) {
    const unsigned number = ++_lastStarted;
    const auto isOvertaken = [this, number, changes = _changes] {
        return number > _lastApplied && changes != _changes;
    };
    const auto isNews = [this, number, isOvertaken] {
        if (number <= _lastApplied || isOvertaken()) return false;
        _lastApplied = number;
        return true;
    };
    return refresh(isNews)
        .Then(this, [this, refresh,
                     isOvertaken] { return isOvertaken() ? RunRefresh(refresh) : Promise<>::Resolved(); })
        .Catch(this, [this, number](const std::exception_ptr& error) {
            if (number == _lastStarted) {
                EndReload();
                if (_hasData) AnswerWaiting();
            }
            return Promise<>::Rejected(error);
        });
}

} // namespace Palvo
