#include "modules/outside/reports/CrashReportLogHandler.h"

#include "core/ViewLog.h"
#include "foundation/Configuration.h"
#include "modules/outside/reports/ReportFile.h"

#include <QString>

#include <cstdio>

namespace Palvo {
namespace {

// Reporting services cut long values off, so that the message follows in pieces, numbered from 0.
constexpr qsizetype LongestPiece = 255;

void AddPieces(const std::string& message, IReportingKit::Fields& fields) {
    // A secret that is cut in two would not be found any more.
    const QString text = QString::fromStdString(ReportFile::WithoutSecrets(message));
    for (qsizetype at = 0; at < text.size(); at += LongestPiece)
        fields.emplace_back(std::to_string(at / LongestPiece), text.mid(at, LongestPiece).toStdString());
}

} // namespace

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
        IReportingKit::Fields fields = {{"Name", name}, {"Message", message}};
        if (kind != ReportKind::Breadcrumb) AddPieces(message, fields);
        _kit.Report(kind, fields);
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
