#pragma once

#include "core/DateTime.h"
#include "core/Enumeration.h"
#include "core/Signal.h"
#include "foundation/contracts/BaseUrl.h"

#include <optional>
#include <string>

namespace Palvo {

ENUMERATION(UserLoggingLevel, None = 0, Exceptions = 1, Trace = 2, Event = 3, Metric = 4)

// Keeps the player's two tokens, also across runs, and reads the claims of the game token.
class IJwtProvider {
public:
    virtual ~IJwtProvider() = default;
    Event<> OnPlayerJwtChanged;

    virtual bool HasJwt() = 0;
    virtual std::string PlayerJwt() = 0; // empty: the player is signed out
    virtual std::optional<std::string> PlayerId() = 0;
    virtual UserLoggingLevel LoggingLevel() = 0;
    virtual DateTime Expiration() = 0; // the smallest date when the token names none
    virtual std::string RefreshToken() = 0;
    // Whether the token gives an address in place of the configured one, and which.
    virtual bool HasRouteOverride(BaseUrl baseUrl, std::string& routeOverride) = 0;
    // Stores both; two empty texts sign the player out.
    virtual void SetJwt(const std::string& jwt, const std::string& refreshToken) = 0;
};

} // namespace Palvo
