#include "modules/map/entities/TowerProviderBridge.h"

#include "api/records/map/MapEntity.h"
#include "modules/map/tiles/IMapTile.h"

namespace Palvo {

Promise<Ref<TileRetrieve>> TowerProviderBridge::RequestTileEntities(int tileIdX, int tileIdY) {
    return _apiClient.Get(uint32_t(tileIdX), uint32_t(tileIdY));
}

Promise<> TowerProviderBridge::CreateTileEntities(const std::vector<Ref<MapEntity>>&, IMapTile&) {
    return Promise<>::Resolved();
}

Promise<> TowerProviderBridge::RefreshTileEntities(IMapTile& mapTile) {
    const Vector2& place = mapTile.TileCoordinate();
    return RequestTileEntities(int(place.X), int(place.Y))
        .Then(mapTile.WhileOnMap(), [&mapTile](const Ref<TileRetrieve>& tile) {
            if (tile->ETag) mapTile.SetETag(*tile->ETag);
        });
}

} // namespace Palvo
