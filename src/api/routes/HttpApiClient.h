#pragma once

#include "api/contracts/IApiClient.h"
#include "api/routes/RouteTable.h"

namespace Palvo {

class IJwtProvider;

// Ties every operation of the game server to its route. The table is spread over several files, by topic.
class HttpApiClient final : public IApiClient, public RouteTable {
public:
    HttpApiClient(HttpApiPipeline& pipeline, IJwtProvider& jwtProvider);

private:
    void TieServerRoutes(IJwtProvider& jwtProvider);
    void TieArmyRoutes();
    void TieBaseRoutes();
    void TieEmpireRoutes();
    void TieEventRoutes();
    void TieInboxRoutes();
    void TieInventoryRoutes();
    void TieMapRoutes();
    void TiePlayerRoutes();
    void TieShopRoutes();
    void TieSocialRoutes();

    Operation<Ref<PalvoJwt>(std::string jwt, std::string refreshToken)> _refresh;
};

} // namespace Palvo
