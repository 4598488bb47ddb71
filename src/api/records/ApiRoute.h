#pragma once

#include "engine/contracts/IApplication.h"
#include "foundation/contracts/BaseUrl.h"

#include <string>

namespace Palvo::inline Api::inline Poco {

// The manifest of the API for one version of the client, read from JSON.
struct ApiRoute {
    // The absolute addresses of the servers.
    std::string UniverseRoute;
    std::string AuthenticationRoute;
    std::string LeaderboardRoute;
    std::string LumoraRoute;
    bool UpgradeRequired = false;       // this version is no longer served
    bool AttributionProduction = false; // attribution counts for real, and is not logged
    bool InAppPurchasesDisabled = false;
    std::string GooglePlayStoreUri;
    std::string AppleAppStoreUri;
    std::string LumoraEnrollmentRoute; // the partner's page for linking a card

    // The address of a server, or an empty text if the manifest holds no absolute one.
    std::string GetRoute(BaseUrl baseUrl) const;
    // The game's page in the store that the player's device has.
    const std::string& GetStoreUri(ApplicationPlatform platform) const {
        return platform == ApplicationPlatform::IPhonePlayer ? AppleAppStoreUri : GooglePlayStoreUri;
    }
};

// What a sign-in answers with.
struct PalvoJwt {
    std::string Jwt;          // proves the player with each request
    std::string RefreshToken; // obtains the next one
};

} // namespace Palvo::inline Api::inline Poco
