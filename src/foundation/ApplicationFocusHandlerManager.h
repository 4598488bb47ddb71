#pragma once

#include "core/Container.h"
#include "engine/contracts/InputEvents.h"
#include "foundation/contracts/IApplicationFocusHandler.h"

#include <vector>

namespace Palvo {

// Tells every focus handler that the application gained or lost the focus: the bound ones first, then those
// that were added since. A handler that throws ends the round.
class ApplicationFocusHandlerManager final : private Owner {
public:
    ApplicationFocusHandlerManager(Every<IApplicationFocusHandler> handlers, InputEvents& events)
        : _handlers(std::move(handlers)) {
        events.FocusChanged.Subscribe(this, [this](bool hasFocus) { OnApplicationFocus(hasFocus); });
    }

    void Add(IApplicationFocusHandler& handler) { _handlers.push_back(&handler); }
    void Remove(IApplicationFocusHandler& handler);
    void OnApplicationFocus(bool hasFocus);

private:
    std::vector<IApplicationFocusHandler*> _handlers;
};

} // namespace Palvo
