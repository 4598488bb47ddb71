#pragma once

#include "core/Log.h"

namespace Palvo {

// Raises the events of the log, and writes it to the console: errors always, the rest when the configuration
// asks for local logs.
class ConsoleLoggingHandler final : public ILoggingSystemHandler {
public:
    void Log(LogTypeEnum logType, const std::string& name, const std::string& message) override;
};

} // namespace Palvo
