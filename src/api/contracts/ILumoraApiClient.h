#pragma once

#include "api/contracts/Operation.h"

namespace Palvo::Api::Poco {
struct LumoraBatchEvents;
} // namespace Palvo::Api::Poco

namespace Palvo {

using namespace Api::Poco;

// The analytics server of the card partner.

struct ILumoraApiClientEvents {
    Operation<void(LumoraBatchEvents lumoraBatchEvents)> Post;
};

struct ILumoraApiClient {
    ILumoraApiClientEvents Events;
};

} // namespace Palvo
