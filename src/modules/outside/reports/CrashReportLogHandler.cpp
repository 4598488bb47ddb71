#include "modules/outside/reports/CrashReportLogHandler.h"

#include "core/ViewLog.h"
#include "foundation/Configuration.h"
#include "modules/outside/reports/IReportingKit.h"

#include <cstdio>

namespace Palvo {

CrashReportLogHandler::CrashReportLogHandler(IReportingKit& kit) : _kit(kit) {
    ViewLog::OnViewEntered().Subscribe(this, [this](const std::string& name) {
        _kit.Report(ReportKind::ViewEntered, {{"Name", name}});
    });
    ViewLog::OnViewExited().Subscribe(this, [this](const std::string& name) {
        _kit.Report(ReportKind::ViewExited, {{"Name", name}});
    });
}

void CrashReportLogHandler::Log(LogTypeEnum logType, const std::string& name, const std::string& message) {
    if (logType == LogTypeEnum::Exception || Configuration::CurLocalLogsEnabled())
        std::fprintf(stderr, "[%s] %s: %s\n", ToString(logType).c_str(), name.c_str(), message.c_str());
    const auto pass = [&](ReportKind kind, Event<const std::string&, const std::string&>& event) {
        _kit.Report(kind, {{"Name", name}, {"Message", message}});
        event.Raise(name, message);
    };
    try {
        switch (logType) {
        case LogTypeEnum::Event:
            return pass(ReportKind::Message, OnEventLogged);
        case LogTypeEnum::Metric:
            return pass(ReportKind::Message, OnMetricLogged);
        case LogTypeEnum::Exception:
            return pass(ReportKind::Warning, OnExceptionLogged);
        case LogTypeEnum::Trace:
            return pass(ReportKind::Breadcrumb, OnTraceLogged);
        case LogTypeEnum::None:
            return;
        }
    } catch (const std::exception& error) {
        // Nobody who logs something must hear of it.
        std::fprintf(stderr, "The log fails: %s\n", error.what());
    }
}

} // namespace Palvo
