#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "foundation/contracts/IInternetConnectivityService.h"

namespace Palvo {

class IHttpTransport;
class ITime;
struct ServerDowntimeInfoSignal;

// Asks for a small document beside the API manifest, which also announces maintenance.
class InternetConnectivityService final : public IInternetConnectivityService,
                                          public ITickable,
                                          private Owner {
public:
    InternetConnectivityService(ITime& time, ServerDowntimeInfoSignal& serverDowntimeInfoSignal,
                                IHttpTransport& transport);

    bool HasSlowNetworkWarning() override { return _hasSlowNetworkWarning; }
    void ShowSlowNetworkWarning() override { SetHasSlowNetworkWarning(true); }
    Promise<bool> CheckConnection() override;
    Promise<bool> Ping();
    void Tick() override;

private:
    static constexpr float SecondsOfWarning = 20;
    static constexpr float SecondsToAnswer = 3; // for what was sent while the network was away
    void SetHasSlowNetworkWarning(bool hasSlowNetworkWarning);

    ITime& _time;
    ServerDowntimeInfoSignal& _serverDowntimeInfoSignal;
    IHttpTransport& _transport;
    bool _isOffline = false;
    bool _hasSlowNetworkWarning = false;
    float _slowNetworkWarningTimer = SecondsOfWarning;
};

} // namespace Palvo
