#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "core/Vector2.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct MapEntity;
struct TileRetrieve;
} // namespace Palvo::inline Api::inline Poco
namespace Palvo::inline Communication::inline Protobuf {
enum class TileEntityTypeEnum : int32_t;
}

namespace Palvo {

namespace Grid {
struct Node;
}

class IMapTile;
class MapBuilding;

// What stands on the map's tiles: bases, outposts, villages, crates. Tiles are named by column and row,
// places on them by the number of the parcel.
class ITileEntityProvider {
public:
    virtual ~ITileEntityProvider() = default;
    // What CreateBuilding has come to.
    Event<MapBuilding&> OnCreateBuildingSuccess;
    Event<> OnCreateBuildingFailed;
    Event<const Vector2&> OnParcelsTaken; // or free again, on this tile

    virtual Promise<Ref<TileRetrieve>> RequestTileEntities(int tileIdX, int tileIdY) = 0;
    // Resolved when all of them stand.
    virtual Promise<> CreateTileEntities(const std::vector<Ref<MapEntity>>& entities, IMapTile& mapTile) = 0;
    // Loads the tile again, tells it its new version and brings what stands there up to date.
    virtual Promise<> RefreshTileEntities(IMapTile& mapTile) = 0;
    // Where something stands on a tile, or is about to appear.
    virtual std::vector<uint32_t> TakenParcels(const IMapTile& mapTile) const = 0;
    // Everything that stands on the tile: it is about to go.
    virtual void RemoveTileEntities(const IMapTile& mapTile) = 0;

    // Has the server build the player's base, or an outpost, on a parcel. What goes wrong is shown here.
    virtual Promise<MapBuilding*> CreateBuilding(IMapTile& mapTile, int nodeId,
                                                 TileEntityTypeEnum buildingType) = 0;

    // All of these reject if there is none.
    virtual Promise<MapBuilding*> GetCreatedBuildingById(const std::string& entityId) = 0;
    virtual Promise<MapBuilding*> GetCreatedBuildingByLocation(int tileIdX, int tileIdY, int nodeId,
                                                               uint32_t elevation) = 0;
    virtual Promise<MapBuilding*>
    GetClosestCreatedBuildingByType(const IMapTile& playerTile, const Grid::Node& playerNode,
                                    const std::vector<TileEntityTypeEnum>& buildingTypes) = 0;
    virtual Promise<> RemoveAllTileEntitiesAtPosition(int tileIdX, int tileIdY, int nodeId) = 0;
    virtual Promise<> RemoveTileEntityAtElevation(int tileIdX, int tileIdY, int nodeId,
                                                  uint32_t elevation) = 0;
    // In the order in which they came.
    virtual Promise<std::vector<MapBuilding*>> GetAllCreatedBuildings() = 0;
};

} // namespace Palvo
