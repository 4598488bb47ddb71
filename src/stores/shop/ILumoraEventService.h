#pragma once

#include "core/Promise.h"

namespace Palvo::inline Api::inline Poco {
struct LumoraEvent;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Tells the card partner what the player does on the merchants' screens.
class ILumoraEventService {
public:
    virtual ~ILumoraEventService() = default;
    virtual Promise<> Log(const LumoraEvent& lumoraEvent) = 0;
};

} // namespace Palvo
