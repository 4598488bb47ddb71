#include "api/records/ApiRoute.h"

#include "core/Uri.h"

namespace Palvo::inline Api::inline Poco {

std::string ApiRoute::GetRoute(BaseUrl baseUrl) const {
    switch (baseUrl) {
    case BaseUrl::Universe:
        return AbsoluteUri(UniverseRoute);
    case BaseUrl::Auth:
        return AbsoluteUri(AuthenticationRoute);
    case BaseUrl::Leaderboard:
        return AbsoluteUri(LeaderboardRoute);
    case BaseUrl::Lumora:
        return AbsoluteUri(LumoraRoute);
    }
    return "";
}

} // namespace Palvo::inline Api::inline Poco
