#pragma once

namespace Palvo {

// Hears when the player leaves the game and comes back to it.
class IApplicationFocusHandler {
public:
    virtual ~IApplicationFocusHandler() = default;
    virtual void OnGainedFocus() = 0;
    virtual void OnLostFocus() = 0;
};

} // namespace Palvo
