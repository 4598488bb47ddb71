#pragma once

#include "core/Signal.h"

#include <string>

namespace Palvo {

// Hears which screens the state machines enter and leave.
class ViewLog {
public:
    static Event<const std::string&>& OnViewEntered();
    static Event<const std::string&>& OnViewExited();

    // A listener that throws is logged and goes no further.
    static void EnterView(const std::string& viewName);
    static void ExitView(const std::string& viewName);
};

} // namespace Palvo
