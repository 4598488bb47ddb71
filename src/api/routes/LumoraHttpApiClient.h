#pragma once

#include "api/contracts/ILumoraApiClient.h"
#include "api/routes/RouteTable.h"

namespace Palvo {

// Ties the operations of the card partner's analytics server to their routes.
class LumoraHttpApiClient final : public ILumoraApiClient, public RouteTable {
public:
    explicit LumoraHttpApiClient(HttpApiPipeline& pipeline);
};

} // namespace Palvo
