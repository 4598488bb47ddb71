#pragma once

#include "api/pipeline/HttpApiRequest.h"
#include "api/pipeline/SilenceWatch.h"
#include "core/Container.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/PromiseTimer.h"

namespace Palvo::inline Api::inline Poco {
struct ApiRoute;
}

namespace Palvo {

class IApplication;
class IInternetConnectivityService;
class IJwtProvider;
class ILumoraApiAccessTokenProvider;
class IRefreshTokenService;
class IRequestInfoService;
class IServerDowntimeService;
class ITime;
struct LogoutSignal;
struct WebRequestInfoSignal;

// Sends every request to the servers: it checks that it may be sent, adds the headers, retries, decodes the
// answer, hands its news to the stores and turns each failure into an exception.
class HttpApiPipeline final : private Owner {
public:
    struct Needs {
        IHttpTransport& Transport;
        Lazy<IRequestInfoService> RequestInfo;
        Lazy<IRefreshTokenService> RefreshTokenService;
        IServerDowntimeService& Downtime;
        IJwtProvider& JwtProvider;
        ILumoraApiAccessTokenProvider& LumoraToken;
        IApplication& Application;
        ITime& Time;
        PromiseTimerRunner& Timers;
        IInternetConnectivityService& Connectivity;
        Palvo::LogoutSignal& LogoutSignal;
        Palvo::WebRequestInfoSignal& WebRequestInfoSignal;
    };
    explicit HttpApiPipeline(const Needs& needs);

    // The promise reports the progress of the download. It stays pending if the servers are down, since the
    // client then starts again anyway.
    Promise<HttpApiAnswer> Send(HttpApiRequest request);

private:
    struct Sending;
    using SendingRef = std::shared_ptr<Sending>;

    static std::string AddressOf(const HttpApiRequest& request, const ApiRoute& manifest);
    void Complete(HttpRequest& http, const HttpApiRequest& request);
    void Attempt(const SendingRef& sending);
    void OnEnded(const SendingRef& sending, const HttpResponse& response);
    void Report(const Sending& sending, const HttpResponse& response);
    bool CanRetry(const Sending& sending, const HttpResponse& response) const;
    void Retry(const SendingRef& sending, const HttpResponse& failure);
    void TellOfRetry(const Sending& sending, int retry, int status) const;
    void OnAnswered(const Sending& sending, const HttpResponse& response);
    template <class E> void Fail(const Sending& sending, E error);

    Needs _needs;
    SilenceWatch _silence;
    unsigned _session = 0; // a new one after each log-out
};

} // namespace Palvo
