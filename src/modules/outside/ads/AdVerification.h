#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

#include <string>

namespace Palvo {

class IHttpTransport;
class IRequestInfoService;

// Tells the game's server that an ad was watched, as the server of an ad network does.
class AdVerification final : private Owner {
public:
    AdVerification(IHttpTransport& transport, IRequestInfoService& requestInfoService)
        : _transport(transport), _requestInfoService(requestInfoService) {}

    Promise<> Confirm(const std::string& payload);

private:
    IHttpTransport& _transport;
    IRequestInfoService& _requestInfoService;
};

} // namespace Palvo
