#pragma once

#include "core/OrderedMap.h"
#include "core/Signal.h"

#include <string>

namespace Palvo {

// A service that knows how players have come to the game, and counts what they reach there.
class IAttributionKit {
public:
    virtual ~IAttributionKit() = default;
    using Attribution = OrderedMap<std::string, std::string>; // "network", "campaign" and so on
    Event<const Attribution&> OnAttributionChanged;
    Event<const std::string&> OnDeferredDeepLink; // of the page that led to the store

    virtual void Start(bool isProduction) = 0;
    virtual void SetPlayer(const std::string& playerId) = 0;    // empty: nobody is signed in
    virtual void SetDeviceToken(const std::string& pushId) = 0; // tells whether the game is still there
    virtual void Track(const std::string& eventToken) = 0;
};

} // namespace Palvo
