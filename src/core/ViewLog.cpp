/*
 * Passes screen names on to the listeners of two shared events, and logs a standard exception from
 * a listener instead of letting it reach the caller.
 */
#include "core/ViewLog.h"

#include "core/Log.h"

namespace Palvo {
namespace {

void RaiseGuarded(Event<const std::string&>& event, const std::string& viewName, const char* failure) {
    try {
        event.Raise(viewName);
    } catch (const std::exception& error) {
        Log::Exception(error, failure + viewName);
    }
}

} // namespace

Event<const std::string&>& ViewLog::OnViewEntered() {
    // Made on the first call, so that listeners can subscribe even while other statics are still
    // being set up.
    static Event<const std::string&> event;
    return event;
}

Event<const std::string&>& ViewLog::OnViewExited() {
    static Event<const std::string&> event;
    return event;
}

void ViewLog::EnterView(const std::string& viewName) {
    RaiseGuarded(OnViewEntered(), viewName, "Failed to log enter view: ");
}

void ViewLog::ExitView(const std::string& viewName) {
    RaiseGuarded(OnViewExited(), viewName, "Failed to log exit view: ");
}

} // namespace Palvo
