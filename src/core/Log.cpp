#include "core/Log.h"

#include "core/Errors.h"
#include "core/Promise.h"

#include <atomic>

namespace Palvo {
namespace {
std::atomic<ILoggingSystemHandler*> registeredHandler = nullptr;

void NoteUnhandled(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& failure) {
        Log::Exception(failure, "Nobody has handled a failure");
    } catch (...) {
        // Whatever is no std::exception is no failure.
    }
}

} // namespace

Log::Log(ILoggingSystemHandler& handler) : _handler(&handler) {
    registeredHandler = _handler;
    OnUnhandledRejection(NoteUnhandled);
}

Log::~Log() {
    // Another one may have taken over since.
    registeredHandler.compare_exchange_strong(_handler, nullptr);
}

void Log::Event(const std::string& message, const std::string& name) {
    LogMessage(message, LogTypeEnum::Event, name);
}
void Log::Metric(const std::string& message, const std::string& name) {
    LogMessage(message, LogTypeEnum::Metric, name);
}
void Log::Exception(const std::string& message, const std::string& name) {
    LogMessage(message, LogTypeEnum::Exception, name);
}
void Log::Exception(const std::exception& error, const std::string& name) {
    Exception(FullText(error), name);
}
void Log::Exception(const std::exception_ptr& error, const std::string& name) {
    Exception(FullText(error), name);
}
void Log::Trace(const std::string& message, const std::string& name) {
    LogMessage(message, LogTypeEnum::Trace, name);
}

void Log::LogMessage(const std::string& message, LogTypeEnum logType, const std::string& name) {
    if (ILoggingSystemHandler* handler = registeredHandler) handler->Log(logType, name, message);
}

} // namespace Palvo
