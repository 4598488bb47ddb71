#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <vector>

namespace Palvo {

namespace Api::Poco {
struct MapEntity;
struct TileRetrieve;
} // namespace Api::Poco

class IMapTile;

// What stands on the map's tiles: bases, outposts, villages, crates.
class ITileEntityProvider {
public:
    virtual ~ITileEntityProvider() = default;

    virtual Promise<Ref<Api::Poco::TileRetrieve>> RequestTileEntities(int tileIdX, int tileIdY) = 0;
    virtual Promise<> CreateTileEntities(const std::vector<Ref<Api::Poco::MapEntity>>& entities,
                                         IMapTile& mapTile) = 0;
    // Loads the tile again, tells it its new version and brings what stands there up to date.
    virtual Promise<> RefreshTileEntities(IMapTile& mapTile) = 0;
    // Everything that stands on the tile: it is about to go.
    virtual void RemoveTileEntities(const IMapTile& mapTile) = 0;
};

} // namespace Palvo
