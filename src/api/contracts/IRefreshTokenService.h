#pragma once

#include "core/Promise.h"

namespace Palvo {

// Exchanges an expired game token for a new one before a request is sent.
class IRefreshTokenService {
public:
    virtual ~IRefreshTokenService() = default;
    // Resolves when a request may go on: at once, or after the refresh that all waiting requests share.
    virtual Promise<> CheckAndUpdateJwtExpiration() = 0;
    virtual Promise<> RefreshJwt() = 0;
};

} // namespace Palvo
