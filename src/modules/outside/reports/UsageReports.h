#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"

#include <string>

namespace Palvo {

class IApplication;
class IJwtProvider;
class ILoggingSystemHandler;
class IReportingKit;
class ISystemInfo;
struct WebRequestInfoSignal;

// Tells reports apart: by the device and the session, and who plays. It adds every request to the servers.
class CrashReportStartup final : public IInitializable, private Owner {
public:
    CrashReportStartup(IReportingKit& kit, IApplication& application, ISystemInfo& device,
                       IJwtProvider& jwtProvider, WebRequestInfoSignal& webRequestInfoSignal);
    void Initialize() override;

private:
    void SetPlayerIdentifier();

    IReportingKit& _kit;
    IApplication& _application;
    ISystemInfo& _device;
    IJwtProvider& _jwtProvider;
};

// Picks the events out of the log that count how the game is used.
class EngineAnalyticsLogger final : private Owner {
public:
    EngineAnalyticsLogger(ILoggingSystemHandler& loggingSystemHandler, IJwtProvider& jwtProvider,
                          IReportingKit& kit);
};

} // namespace Palvo
