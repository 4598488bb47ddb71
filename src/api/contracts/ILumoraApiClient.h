#pragma once

#include "api/contracts/Operation.h"

namespace Palvo::inline Api::inline Poco {
struct LumoraBatchEvents;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The analytics server of the card partner.

struct ILumoraApiClientEvents {
    Operation<void(LumoraBatchEvents lumoraBatchEvents)> Post;
};

struct ILumoraApiClient {
    ILumoraApiClientEvents Events;
};

} // namespace Palvo
