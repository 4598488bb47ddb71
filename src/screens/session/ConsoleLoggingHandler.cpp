#include "screens/session/ConsoleLoggingHandler.h"

#include "foundation/Configuration.h"

#include <cstdio>

namespace Palvo {

void ConsoleLoggingHandler::Log(LogTypeEnum logType, const std::string& name, const std::string& message) {
    if (logType == LogTypeEnum::Exception || Configuration::CurLocalLogsEnabled())
        std::fprintf(stderr, "[%s] %s: %s\n", ToString(logType).c_str(), name.c_str(), message.c_str());
    switch (logType) {
    case LogTypeEnum::Event:
        return OnEventLogged.Raise(name, message);
    case LogTypeEnum::Metric:
        return OnMetricLogged.Raise(name, message);
    case LogTypeEnum::Exception:
        return OnExceptionLogged.Raise(name, message);
    case LogTypeEnum::Trace:
        return OnTraceLogged.Raise(name, message);
    case LogTypeEnum::None:
        return;
    }
}

} // namespace Palvo
