/*
 * Declares the token provider whose answers come partly straight from the preferences and partly
 * from cached claims. PlayerJwt and RefreshToken read the preferences at each call, while
 * PlayerId, Expiration and the routes go through CurrentClaims.
 */
#pragma once

#include "core/OrderedMap.h"
#include "foundation/contracts/IJwtProvider.h"

namespace Palvo {

class IApplication;
class IPreferences;

// The tokens live in the preferences. The claims are read without checking the signature: the server does.
class JwtProviderMain final : public IJwtProvider {
public:
    JwtProviderMain(IPreferences& preferences, IApplication& application);

    bool HasJwt() override { return !PlayerJwt().empty(); }
    std::string PlayerJwt() override;
    std::optional<std::string> PlayerId() override { return CurrentClaims().PlayerId; }
    UserLoggingLevel LoggingLevel() override { return UserLoggingLevel::Exceptions; }
    DateTime Expiration() override { return CurrentClaims().Expiration; }
    std::string RefreshToken() override;
    bool HasRouteOverride(BaseUrl baseUrl, std::string& routeOverride) override;
    void SetJwt(const std::string& jwt, const std::string& refreshToken) override;

private:
    struct Claims {
        std::optional<std::string> PlayerId;
        DateTime Expiration;
        OrderedMap<BaseUrl, std::string> Routes;
    };
    static Claims Read(const std::string& jwt);
    // Fills the cache when it is empty. The reference points into _claims, so it must not be kept
    // across SetJwt, which clears them.
    const Claims& CurrentClaims();

    IPreferences& _preferences;
    const std::string _jwtStorageKey;
    // Only SetJwt clears this, so a new token has to be stored through it for the claims to
    // follow.
    std::optional<Claims> _claims; // of the current token
};

} // namespace Palvo
