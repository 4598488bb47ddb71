#pragma once

#include "core/Promise.h"

namespace Palvo::Api::Poco {
struct LumoraEvent;
} // namespace Palvo::Api::Poco

namespace Palvo {

using namespace Api::Poco;

// Tells the card partner what the player does on the merchants' screens.
class ILumoraEventService {
public:
    virtual ~ILumoraEventService() = default;
    virtual Promise<> Log(const LumoraEvent& lumoraEvent) = 0;
};

} // namespace Palvo
