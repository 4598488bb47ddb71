#pragma once

#include "core/Log.h"
#include "core/Owner.h"

namespace Palvo {

class IReportingKit;

// Where the log goes: to whoever reports, to the console (errors always, the rest when the configuration asks
// for local logs), and to those who pick entries out of it.
class CrashReportLogHandler final : public ILoggingSystemHandler, private Owner {
public:
    explicit CrashReportLogHandler(IReportingKit& kit);
    void Log(LogTypeEnum logType, const std::string& name, const std::string& message) override;

private:
    IReportingKit& _kit;
};

} // namespace Palvo
