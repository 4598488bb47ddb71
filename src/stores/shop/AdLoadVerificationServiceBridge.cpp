#include "stores/shop/AdLoadVerificationServiceBridge.h"

#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "stores/shop/IAdProvider.h"

namespace Palvo {

Promise<bool> AdLoadVerificationServiceBridge::VerifyAdReady(float waitTime) {
    if (!_timeoutReached && !_checkAdFinished) return Promise<bool>::Rejected(Error("A check is under way"));
    _timeoutReached = _checkAdFinished = false;
    _search.Renew(); // the time of the last one may not be over
    _timers.Wait(&_search, waitTime).Then(&_search, [this] { _timeoutReached = true; });
    return Poll();
}

// An ad provider that fails has no ad.
Promise<bool> AdLoadVerificationServiceBridge::Poll() {
    return _adProvider.HasAdReady()
        .Catch(this, [](const std::exception&) { return false; })
        .Then(this, [this](bool isReady) {
            if (isReady || _timeoutReached) {
                _checkAdFinished = true;
                return Promise<bool>::Resolved(isReady);
            }
            return _timers.Wait(this, 1).Then(this, [this] { return Poll(); });
        });
}

} // namespace Palvo
