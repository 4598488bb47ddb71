#include "modules/outside/reports/UsageReports.h"

#include "api/pipeline/WebRequestInfoSignal.h"
#include "core/Guid.h"
#include "core/Log.h"
#include "engine/contracts/IApplication.h"
#include "engine/contracts/ISystemInfo.h"
#include "foundation/contracts/IJwtProvider.h"
#include "modules/outside/reports/IReportingKit.h"

#include <QString>

namespace Palvo {

CrashReportStartup::CrashReportStartup(IReportingKit& kit, IApplication& application, ISystemInfo& device,
                                       IJwtProvider& jwtProvider, WebRequestInfoSignal& webRequestInfoSignal)
    : _kit(kit), _application(application), _device(device), _jwtProvider(jwtProvider) {
    webRequestInfoSignal.Subscribe(this, [this](const WebRequestInfo& info) {
        _kit.Report(ReportKind::Request, {{"Url", info.Url.substr(0, info.Url.find('?'))},
                                          {"Method", ToString(info.Method)},
                                          {"Milliseconds", std::to_string(info.EndMs - info.StartMs)},
                                          {"BytesIn", std::to_string(info.BytesIn)},
                                          {"BytesOut", std::to_string(info.BytesOut)},
                                          {"Code", std::to_string(info.Code)},
                                          {"Error", info.Error}});
    });
    jwtProvider.OnPlayerJwtChanged.Subscribe(this, [this] { SetPlayerIdentifier(); });
}

void CrashReportStartup::Initialize() {
    _kit.Report(ReportKind::Session, {{"AppVersion", _application.Version()},
                                      {"DeviceModel", _device.DeviceModel()},
                                      {"DeviceType", std::to_string(int(_device.DeviceType()))},
                                      {"DeviceUniqueIdentifier", _device.DeviceUniqueIdentifier()},
                                      {"OperatingSystem", _device.OperatingSystem()},
                                      {"SessionId", NewGuid()}});
    SetPlayerIdentifier();
}

void CrashReportStartup::SetPlayerIdentifier() {
    _kit.Report(ReportKind::Session,
                {{"PlayerId", _jwtProvider.HasJwt() ? _jwtProvider.PlayerId().value_or("") : ""}});
}

EngineAnalyticsLogger::EngineAnalyticsLogger(ILoggingSystemHandler& loggingSystemHandler,
                                             IJwtProvider& jwtProvider, IReportingKit& kit) {
    loggingSystemHandler.OnEventLogged.Subscribe(
        this, [&jwtProvider, &kit](const std::string& name, const std::string& message) {
            if (QString::fromStdString(name).compare("Analytics", Qt::CaseInsensitive) != 0) return;
            kit.Report(ReportKind::Analytics,
                       {{"Event", message}, {"PlayerId", jwtProvider.PlayerId().value_or("")}});
        });
}

} // namespace Palvo
