#include "foundation/ApplicationFocusHandlerManager.h"

#include <algorithm>

namespace Palvo {

void ApplicationFocusHandlerManager::Remove(IApplicationFocusHandler& handler) {
    const auto found = std::find(_handlers.begin(), _handlers.end(), &handler);
    if (found != _handlers.end()) _handlers.erase(found);
}

void ApplicationFocusHandlerManager::OnApplicationFocus(bool hasFocus) {
    // Handlers come and go while they run: one that has gone must not be called.
    const std::vector<IApplicationFocusHandler*> handlers = _handlers;
    for (IApplicationFocusHandler* handler : handlers) {
        if (std::find(_handlers.begin(), _handlers.end(), handler) == _handlers.end()) continue;
        if (hasFocus)
            handler->OnGainedFocus();
        else
            handler->OnLostFocus();
    }
}

} // namespace Palvo
