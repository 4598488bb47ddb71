#pragma once

#include "api/contracts/ILumoraApiAccessTokenProvider.h"
#include "api/contracts/IRefreshTokenService.h"
#include "api/contracts/IRequestInfoService.h"
#include "api/contracts/IResponseHandler.h"
#include "api/pipeline/HttpApiPipeline.h"
#include "api/pipeline/WebRequestInfoSignal.h"
#include "api/records/ApiRoute.h"
#include "api/routes/HttpApiClient.h"
#include "api/tests/FakeHttpTransport.h"
#include "core/OrderedMap.h"
#include "core/tests/FakeTime.h"
#include "engine/contracts/IApplication.h"
#include "foundation/contracts/IInternetConnectivityService.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/IServerDowntimeService.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {

struct FakeJwtProvider : IJwtProvider {
    std::string Jwt, Refresh;
    DateTime ExpiresAt = DateTime::MaxValue();
    OrderedMap<BaseUrl, std::string> Overrides;

    bool HasJwt() override { return !Jwt.empty(); }
    std::string PlayerJwt() override { return Jwt; }
    std::optional<std::string> PlayerId() override { return std::nullopt; }
    UserLoggingLevel LoggingLevel() override { return UserLoggingLevel::Exceptions; }
    DateTime Expiration() override { return ExpiresAt; }
    std::string RefreshToken() override { return Refresh; }
    bool HasRouteOverride(BaseUrl baseUrl, std::string& routeOverride) override {
        const std::string* found = Overrides.Find(baseUrl);
        if (found) routeOverride = *found;
        return found;
    }
    void SetJwt(const std::string& jwt, const std::string& refreshToken) override {
        Jwt = jwt;
        Refresh = refreshToken;
        ExpiresAt = DateTime::MaxValue();
    }
};

struct FakeApplication : IApplication {
    ApplicationPlatform Platform() override { return ApplicationPlatform::Android; }
    std::string Identifier() override { return "test.game"; }
    std::string Version() override { return "1.2.3"; }
    ApplicationLanguage SystemLanguage() override { return ApplicationLanguage::English; }
    void OpenURL(const std::string&) override {}
    void Quit() override {}
};

struct FakeDowntime : IServerDowntimeService {
    DateTime Start, End;
    Promise<std::string> GetMessage() override { return Promise<std::string>::Resolved(""); }
    Promise<DateTime> GetStartTime() override { return Promise<DateTime>::Resolved(Start); }
    Promise<DateTime> GetEndTime() override { return Promise<DateTime>::Resolved(End); }
};

struct FakeConnectivity : IInternetConnectivityService {
    int Warnings = 0;
    bool HasSlowNetworkWarning() override { return Warnings; }
    void ShowSlowNetworkWarning() override { ++Warnings; }
    Promise<bool> CheckConnection() override { return Promise<bool>::Resolved(true); }
};

struct FakeLumoraToken : ILumoraApiAccessTokenProvider {
    std::string AccessToken() override { return "partner-token"; }
};

struct FakeRefreshTokenService : IRefreshTokenService {
    Promise<> Refreshed = Promise<>::Resolved();
    Promise<> CheckAndUpdateJwtExpiration() override { return Refreshed; }
    Promise<> RefreshJwt() override { return Refreshed; }
};

struct FakeResponseHandler : IResponseHandler {
    int Uses = 0, LostAnswers = 0;
    void Use(const ResponseUpdates&) override { ++Uses; }
    void HandleLostAnswer() override { ++LostAnswers; }
    void HandleMessage(const std::string&, const std::string&) override {}
};

// A manifest that names loopback servers, and whoever hears the answers' news.
struct FakeRequestInfo : IRequestInfoService {
    FakeResponseHandler Handler;
    Ref<ApiRoute> Manifest = std::make_shared<ApiRoute>();
    Promise<> IsThere = Promise<>::Resolved();

    FakeRequestInfo() {
        Manifest->UniverseRoute = "http://127.0.0.1/game/";
        Manifest->AuthenticationRoute = "http://127.0.0.1/login/";
        Manifest->LeaderboardRoute = "http://127.0.0.1/boards/";
        Manifest->LumoraRoute = "http://127.0.0.1/partner/";
    }
    IResponseHandler& GetResponseHandler() override { return Handler; }
    Promise<Ref<ApiRoute>> GetBaseApiUri() override {
        return IsThere.Then(nullptr, [this] { return Manifest; });
    }
};

// The whole API client among fakes. Whoever tests a store calls it through Client, and answers as the server:
//
//     EmpireRetrieveProtoResponse answer;
//     api.Answer(answer);
template <class HttpTransport> struct ApiOver {
    HttpTransport Transport;
    FakeJwtProvider Jwt;
    FakeApplication Application;
    FakeDowntime Downtime;
    FakeConnectivity Connectivity;
    FakeLumoraToken LumoraToken;
    FakeRefreshTokenService RefreshToken;
    FakeRequestInfo Info;
    FakeTime Time;
    LogoutSignal Logout;
    WebRequestInfoSignal WebRequest;
    PromiseTimerRunner Timers{Time};
    HttpApiPipeline Pipeline{{Transport, Info, RefreshToken, Downtime, Jwt, LumoraToken, Application, Time,
                              Timers, Connectivity, Logout, WebRequest}};
    HttpApiClient Client{Pipeline, Jwt};

    // Answers the oldest request that waits with a success.
    template <class Response> void Answer(Response response, FakeHttpTransport::Headers headers = {}) {
        response.Success = true;
        Transport.Answer(200, Serializer::Serialize(response), std::move(headers));
    }
    template <class Request> Request LastBody() const {
        return Serializer::Deserialize<Request>(Transport.Last().Body);
    }
    // What the last request asked for: "GET api/player".
    std::string Asked() const {
        const HttpRequest& request = Transport.Last();
        std::string url = request.Url;
        const std::string& base = Info.Manifest->UniverseRoute;
        return ToString(request.Method) + " " + (url.starts_with(base) ? url.substr(base.size()) : url);
    }
    void Advance(float seconds) {
        Time.Advance(seconds);
        Timers.Tick();
    }
};

using FakeApi = ApiOver<FakeHttpTransport>;

} // namespace Palvo
