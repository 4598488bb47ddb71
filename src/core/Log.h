#pragma once

#include "core/LogTypeEnum.h"
#include "core/Signal.h"

#include <exception>
#include <string>
#include <utility>

namespace Palvo {

// Where log entries go: the one sink that the application binds.
class ILoggingSystemHandler {
public:
    virtual ~ILoggingSystemHandler() = default;
    // Each is raised with the entry's name and its message.
    Event<const std::string&, const std::string&> OnEventLogged;
    Event<const std::string&, const std::string&> OnMetricLogged;
    Event<const std::string&, const std::string&> OnExceptionLogged;
    Event<const std::string&, const std::string&> OnTraceLogged;
    virtual void Log(LogTypeEnum logType, const std::string& name, const std::string& message) = 0;
};

// The client's diagnostics. Constructing it registers the sink; entries made before that are dropped.
class Log {
public:
    explicit Log(ILoggingSystemHandler& handler);
    ~Log();

    Log(const Log&) = delete;

    static void Event(const std::string& message, const std::string& name);
    static void Metric(const std::string& message, const std::string& name);
    static void Exception(const std::string& message, const std::string& name);
    static void Exception(const std::exception& error, const std::string& name);
    static void Exception(const std::exception_ptr& error, const std::string& name);
    static void Trace(const std::string& message, const std::string& name);
    static void LogMessage(const std::string& message, LogTypeEnum logType, const std::string& name);

private:
    ILoggingSystemHandler* _handler;
};

// Raises an event. A listener that fails is logged and ends this raise, not the work of whoever raises it.
template <class... Args, class... Values>
void RaiseLogged(const std::string& name, Event<Args...>& event, Values&&... values) {
    try {
        event.Raise(std::forward<Values>(values)...);
    } catch (...) {
        Log::Exception(std::current_exception(), name);
    }
}

} // namespace Palvo
