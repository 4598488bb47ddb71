#pragma once

#include "api/contracts/IApiClientTile.h"
#include "modules/map/tiles/ITileEntityProvider.h"

namespace Palvo {

// Knows what stands on the tiles. There is nothing yet that could show it.
class TowerProviderBridge final : public ITileEntityProvider {
public:
    explicit TowerProviderBridge(IApiClientTile& apiClient) : _apiClient(apiClient) {}

    Promise<Ref<TileRetrieve>> RequestTileEntities(int tileIdX, int tileIdY) override;
    Promise<> CreateTileEntities(const std::vector<Ref<MapEntity>>& entities, IMapTile& mapTile) override;
    Promise<> RefreshTileEntities(IMapTile& mapTile) override;
    void RemoveTileEntities(const IMapTile&) override {}

private:
    IApiClientTile& _apiClient;
};

} // namespace Palvo
