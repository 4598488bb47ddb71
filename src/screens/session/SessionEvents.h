#pragma once

#include "core/Lifecycle.h"
#include "core/Log.h"
#include "foundation/contracts/IApplicationFocusHandler.h"

namespace Palvo {

// Logs the session's start, end and focus changes.
class SessionEvents final : public IInitializable, public IDisposable, public IApplicationFocusHandler {
public:
    void Initialize() override { Log::Event("Session Initialized", "Session Info"); }
    void Dispose() override { Log::Event("Session Disposed", "Session Info"); }
    void OnGainedFocus() override { Log::Event("Session Gained Focus", "Session Info"); }
    void OnLostFocus() override { Log::Event("Session Lost Focus", "Session Info"); }
};

} // namespace Palvo
