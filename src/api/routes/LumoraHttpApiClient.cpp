/*
 * Ties the one Lumora operation, posting a batch of analytics events, to its route on the Lumora
 * base address.
 */
#include "api/routes/LumoraHttpApiClient.h"

#include "api/records/shop/Lumora.h"

namespace Palvo {

LumoraHttpApiClient::LumoraHttpApiClient(HttpApiPipeline& pipeline) : RouteTable(pipeline) {
    ROUTE(Events.Post, "/analytics/v0/events", {.Retries = 2, .Base = BaseUrl::Lumora}, As<EmptyBody>,
          In<LumoraBatchEvents>)
}

} // namespace Palvo
