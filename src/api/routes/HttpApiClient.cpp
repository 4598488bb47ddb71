#include "api/routes/HttpApiClient.h"

#include "api/records/ApiRoute.h"
#include "api/records/events/Events.h"
#include "foundation/contracts/IJwtProvider.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Player.h"

namespace Palvo {
namespace {

// Keeps the failure that the server reported inside.
struct ActivateEventException : Error, std::nested_exception {
    using Error::Error;
};

std::exception_ptr ActivationFailed(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& reason) {
        return std::make_exception_ptr(
            ActivateEventException(std::string("Activate Event failed, Error Type: ") + reason.what()));
    }
}

} // namespace

HttpApiClient::HttpApiClient(HttpApiPipeline& pipeline, IJwtProvider& jwtProvider) : RouteTable(pipeline) {
    TieServerRoutes(jwtProvider);
    TieLeaderboardRoutes();
    TieEmpireRoutes();
    TieTileRoutes();
    TiePlayerGameRoutes();
    TiePlayerAccountRoutes();
}

void HttpApiClient::TieServerRoutes(IJwtProvider& jwtProvider) {
    const RouteRules patient = {.Retries = 3, .Wait = 0.5f, .LeastWait = 1};
    RouteRules refresh = patient;
    refresh.ChecksToken = false; // it would wait for itself
    const RouteRules activation = {.Retries = 5, .Wait = 0.4f, .OnFailure = ActivationFailed};

    ROUTE(Login.Facebook.Post, "api/player/login/facebook", patient, As<GenerateJwtFromFbProtoResponse>,
          &GenerateJwtFromFbProtoRequest::FbToken)
    ROUTE(Login.Google.Post, "api/player/login/google", patient, As<GenerateJwtFromFbProtoResponse>,
          &GenerateJwtFromFbProtoRequest::FbToken)
    ROUTE(Login.Apple.Post, "api/player/login/apple", patient, As<GenerateJwtFromAppleProtoResponse>,
          &GenerateJwtFromAppleProtoRequest::AppleIdentityToken)
    Tie("Login.Refresh.Post", _refresh, "api/player/login/refresh", refresh,
        As<GenerateJwtFromRefreshTokenProtoResponse>, &GenerateJwtFromRefreshTokenProtoRequest::Jwt,
        &GenerateJwtFromRefreshTokenProtoRequest::RefreshToken);
    Login.Refresh.Post = [this, &jwtProvider] {
        return _refresh(jwtProvider.PlayerJwt(), jwtProvider.RefreshToken());
    };

    ROUTE(Health.Get, "health", {.Retries = 2, .Wait = 0.5f, .UsesSslPinning = false},
          &JsonAnswer<BackendHealth>::Content)
    ROUTE(Log.Post, "api/log", {}, As<LogProtoResponse>, In<LogProtoRequest>)
    ROUTE(Log.Attributions.Post, "api/log/attributions", patient, As<TrackAttributionsProtoResponse>,
          &TrackAttributionsProtoRequest::Attributions)

    // The leading slash leaves the folder of the base address.
    ROUTE(Events.Get, "/api/player/events?location={tileX},{tileY}", {2}, As<EventsRetrieveProtoResponse>)
    ROUTE(Events.Put, "api/player/events/{eventId}", activation,
          &ActivateEventProtoResponse::ActivationExpiresAt)
}

} // namespace Palvo
