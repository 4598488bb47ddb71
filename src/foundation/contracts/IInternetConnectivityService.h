#pragma once

#include "core/Promise.h"
#include "core/Signal.h"

namespace Palvo {

// Tells whether the servers can be reached, and holds the warning that the network is slow.
class IInternetConnectivityService {
public:
    virtual ~IInternetConnectivityService() = default;
    Event<bool> OnSlowNetworkWarningChanged;

    virtual bool HasSlowNetworkWarning() = 0;
    // Keeps the warning up for 20 s from now.
    virtual void ShowSlowNetworkWarning() = 0;
    virtual Promise<bool> CheckConnection() = 0;
};

} // namespace Palvo
