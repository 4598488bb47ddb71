#pragma once

#include "core/Container.h"
#include "core/Owner.h"

namespace Palvo {

class IHttpTransport;
class IRequestInfoService;
class PromiseTimerRunner;

// While the game's server answers nothing, asks it how it is. As soon as it speaks again, whatever waits for
// it is sent anew: each request has become more patient with each silence, and would wait on.
class SilenceWatch final : private Owner {
public:
    SilenceWatch(IHttpTransport& transport, Lazy<IRequestInfoService> requestInfo, PromiseTimerRunner& timers)
        : _transport(transport), _requestInfo(std::move(requestInfo)), _timers(timers) {}

    void OnSilence(); // one request has been given up

private:
    void Ask(bool wasSilent);

    IHttpTransport& _transport;
    Lazy<IRequestInfoService> _requestInfo;
    PromiseTimerRunner& _timers;
    bool _isAsking = false;
};

} // namespace Palvo
