/*
 * Builds the client's route table: the constructor calls one Tie method per topic, and the login,
 * health and log routes are tied here. Login.Refresh.Post wraps the private _refresh operation and
 * supplies both tokens itself, so its caller passes none. The wrapper keeps a reference to the JWT
 * provider, which must therefore outlive any use of it.
 */
#include "api/routes/HttpApiClient.h"

#include "api/records/ApiRoute.h"
#include "foundation/contracts/IJwtProvider.h"
#include "protocol/messages/Player.h"

namespace Palvo {

HttpApiClient::HttpApiClient(HttpApiPipeline& pipeline, IJwtProvider& jwtProvider) : RouteTable(pipeline) {
    TieServerRoutes(jwtProvider);
    TieArmyRoutes();
    TieBaseRoutes();
    TieEmpireRoutes();
    TieEventRoutes();
    TieInboxRoutes();
    TieInventoryRoutes();
    TieMapRoutes();
    TiePlayerRoutes();
    TieShopRoutes();
    TieSocialRoutes();
}

void HttpApiClient::TieServerRoutes(IJwtProvider& jwtProvider) {
    const RouteRules patient = {.Retries = 3, .Wait = 0.5f, .LeastWait = 1};
    RouteRules refresh = patient;
    refresh.ChecksToken = false; // it would wait for itself

    ROUTE(Login.Facebook.Post, "api/player/login/facebook", patient, As<GenerateJwtFromFbProtoResponse>,
          &GenerateJwtFromFbProtoRequest::FbToken)
    ROUTE(Login.Google.Post, "api/player/login/google", patient, As<GenerateJwtFromFbProtoResponse>,
          &GenerateJwtFromFbProtoRequest::FbToken)
    ROUTE(Login.Apple.Post, "api/player/login/apple", patient, As<GenerateJwtFromAppleProtoResponse>,
          &GenerateJwtFromAppleProtoRequest::AppleIdentityToken)
    Tie("Login.Refresh.Post", _refresh, "api/player/login/refresh", refresh,
        As<GenerateJwtFromRefreshTokenProtoResponse>, &GenerateJwtFromRefreshTokenProtoRequest::Jwt,
        &GenerateJwtFromRefreshTokenProtoRequest::RefreshToken);
    // The tokens are read at each call, not when the route is tied, so a refresh sends the pair
    // that is current at that moment. The JWT goes first and the refresh token second, matching
    // the body fields above; both parameters are strings, so the compiler would not notice a swap.
    Login.Refresh.Post = [this, &jwtProvider] {
        return _refresh(jwtProvider.PlayerJwt(), jwtProvider.RefreshToken());
    };

    ROUTE(Health.Get, "health", {.Retries = 2, .Wait = 0.5f, .UsesSslPinning = false},
          &JsonAnswer<BackendHealth>::Content)
    ROUTE(Log.Post, "api/log", {}, As<LogProtoResponse>, In<LogProtoRequest>)
    ROUTE(Log.Attributions.Post, "api/log/attributions", patient, As<TrackAttributionsProtoResponse>,
          &TrackAttributionsProtoRequest::Attributions)
}

} // namespace Palvo
