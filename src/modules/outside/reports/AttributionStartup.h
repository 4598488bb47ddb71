#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "modules/outside/reports/IAttributionKit.h"

namespace Palvo {

class IDeepLinkService;
class IJwtProvider;
class ILoggingSystemHandler;
class IPushKit;
class IReportingKit;
class IRequestInfoService;
class PromiseTimerRunner;
struct IApiClientLog;
struct LoginSignal;
struct LogoutSignal;

// Starts the attribution service and hands it the milestones that the log names.
class AttributionStartup final : public IInitializable, private Owner {
public:
    struct Needs {
        IAttributionKit& Kit;
        IPushKit& Push;
        IRequestInfoService& RequestInfo;
        ILoggingSystemHandler& Log;
        IJwtProvider& JwtProvider;
        IDeepLinkService& DeepLinks;
        IApiClientLog& Api;
        PromiseTimerRunner& Timers;
        Palvo::LoginSignal& LoginSignal;
        Palvo::LogoutSignal& LogoutSignal;
    };
    explicit AttributionStartup(const Needs& needs);
    void Initialize() override;

private:
    Promise<> WaitForJwt();

    Needs _needs;
};

// Writes the milestones among the reports: nothing leaves the device.
class ReportedAttributionKit final : public IAttributionKit {
public:
    explicit ReportedAttributionKit(IReportingKit& kit) : _kit(kit) {}
    void Start(bool) override {}
    void SetPlayer(const std::string& playerId) override { _playerId = playerId; }
    void SetDeviceToken(const std::string&) override {}
    void Track(const std::string& eventToken) override;

private:
    IReportingKit& _kit;
    std::string _playerId;
};

} // namespace Palvo
