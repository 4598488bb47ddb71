#pragma once

#include <string>

namespace Palvo {

// Opens what links name that lead into the game. One that comes before the player is in waits.
class IDeepLinkService {
public:
    virtual ~IDeepLinkService() = default;
    virtual bool HasWaitingActivation() = 0;
    virtual void RunWaitingActivation() = 0; // it leads the player into the game
    virtual void ReceiveDeepLink(const std::string& deepLinkUri) = 0;
};

} // namespace Palvo
