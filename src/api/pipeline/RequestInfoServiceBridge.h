#pragma once

#include "api/contracts/IRequestInfoService.h"
#include "core/Owner.h"

#include <optional>
#include <string>

namespace Palvo {

class IApplication;
class IHttpTransport;
class IJwtProvider;
class PromiseTimerRunner;
struct HttpRequest;
struct LoginSignal;
struct LogoutSignal;

// Fetches the manifest of this version once and keeps it. Until it is there, everybody waits. Addresses of
// the configuration, and through it those of the game token, come before the manifest's own.
class RequestInfoServiceBridge final : public IRequestInfoService, private Owner {
public:
    RequestInfoServiceBridge(IResponseHandler& responseHandler, IJwtProvider& jwtProvider,
                             IApplication& application, IHttpTransport& transport, PromiseTimerRunner& timers,
                             LoginSignal& loginSignal, LogoutSignal& logoutSignal);

    IResponseHandler& GetResponseHandler() override { return _responseHandler; }
    Promise<Ref<ApiRoute>> GetBaseApiUri() override;

private:
    void Download(const HttpRequest& request);
    void OnLoginSignalReceived();

    IResponseHandler& _responseHandler;
    IJwtProvider& _jwtProvider;
    IApplication& _application;
    IHttpTransport& _transport;
    PromiseTimerRunner& _timers;
    LoginSignal& _loginSignal;
    LogoutSignal& _logoutSignal;
    Ref<ApiRoute> _baseApiRoute;
    std::optional<Promise<Ref<ApiRoute>>> _download; // the one under way
    int _quickRetriesLeft = 5;
};

} // namespace Palvo
