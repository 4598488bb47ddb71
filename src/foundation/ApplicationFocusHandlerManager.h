#pragma once

#include "core/Container.h"
#include "foundation/contracts/IApplicationFocusHandler.h"

#include <vector>

namespace Palvo {

// Tells every focus handler that the application gained or lost the focus: the bound ones first, then those
// that were added since. A handler that throws ends the round.
class ApplicationFocusHandlerManager final {
public:
    explicit ApplicationFocusHandlerManager(Every<IApplicationFocusHandler> handlers)
        : _handlers(std::move(handlers)) {}

    void Add(IApplicationFocusHandler& handler) { _handlers.push_back(&handler); }
    void Remove(IApplicationFocusHandler& handler);
    void OnApplicationFocus(bool hasFocus);

private:
    std::vector<IApplicationFocusHandler*> _handlers;
};

} // namespace Palvo
