#pragma once

#include "core/Owner.h"
#include "stores/shop/IAdLoadVerificationService.h"

namespace Palvo {

class IAdProvider;
class PromiseTimerRunner;

class AdLoadVerificationServiceBridge final : public IAdLoadVerificationService, private Owner {
public:
    AdLoadVerificationServiceBridge(IAdProvider& adProvider, PromiseTimerRunner& timers)
        : _adProvider(adProvider), _timers(timers) {}

    Promise<bool> VerifyAdReady(float waitTime) override;

private:
    Promise<bool> Poll();

    IAdProvider& _adProvider;
    PromiseTimerRunner& _timers;
    bool _timeoutReached = true;
    bool _checkAdFinished = false;
    Scope _search;
};

} // namespace Palvo
