#pragma once

#include "api/contracts/IApiClientTile.h"
#include "core/Container.h"
#include "core/Routine.h"
#include "modules/map/entities/CreatedMapBuildings.h"
#include "modules/map/tiles/ITileEntityProvider.h"

#include <deque>

namespace Palvo {

class Frames;
class IMapper;
class MapConstruction;
class PromiseTimerRunner;
struct MapObjectKind;
struct UpdateNextAvailableInteractionDateSignal;

// Keeps the objects on the map's tiles as the server tells of them, and takes away what expires.
class TowerProviderBridge final : public ITileEntityProvider, private Owner {
public:
    struct Needs {
        IApiClientTile& Api;
        Every<MapObjectKind> Kinds;
        Lazy<IMapper> Map;
        Lazy<MapConstruction> Construction;
        Palvo::Frames& Frames;
        PromiseTimerRunner& Timers;
        UpdateNextAvailableInteractionDateSignal& InteractionDateSignal;
    };
    explicit TowerProviderBridge(const Needs& needs) : _needs(needs) {}

    Promise<Ref<TileRetrieve>> RequestTileEntities(int tileIdX, int tileIdY) override;
    Promise<> CreateTileEntities(const std::vector<Ref<MapEntity>>& entities, IMapTile& mapTile) override;
    Promise<> RefreshTileEntities(IMapTile& mapTile) override;
    std::vector<uint32_t> TakenParcels(const IMapTile& mapTile) const override;
    void RemoveTileEntities(const IMapTile& mapTile) override;
    Promise<MapBuilding*> CreateBuilding(IMapTile& mapTile, int nodeId,
                                         TileEntityTypeEnum buildingType) override;
    Promise<MapBuilding*> GetCreatedBuildingById(const std::string& entityId) override;
    Promise<MapBuilding*> GetCreatedBuildingByLocation(int tileIdX, int tileIdY, int nodeId,
                                                       uint32_t elevation) override;
    Promise<MapBuilding*>
    GetClosestCreatedBuildingByType(const IMapTile& playerTile, const Grid::Node& playerNode,
                                    const std::vector<TileEntityTypeEnum>& buildingTypes) override;
    Promise<> RemoveAllTileEntitiesAtPosition(int tileIdX, int tileIdY, int nodeId) override;
    Promise<> RemoveTileEntityAtElevation(int tileIdX, int tileIdY, int nodeId, uint32_t elevation) override;
    Promise<std::vector<MapBuilding*>> GetAllCreatedBuildings() override;

private:
    // What has yet to appear on a tile, one thing a frame.
    struct Arrivals {
        std::deque<Ref<MapEntity>> Waiting;
        bool IsFilling = false;
        unsigned LastRequest = 0; // for the whole tile
        Promise<> AllStand;
    };
    Promise<> Await(IMapTile& mapTile, const std::vector<Ref<MapEntity>>& entities);
    Routine Appear(IMapTile& mapTile);
    MapBuilding* CreateEntity(const Ref<MapEntity>& entity, IMapTile& mapTile);
    void Update(IMapTile& mapTile, const TileRetrieve& tile);
    void Update(MapBuilding& building, const Ref<MapEntity>& entity);
    void Remove(MapBuilding& building);
    void CheckExpiresAt();

    const Needs _needs;
    CreatedMapBuildings _created;
    std::map<const IMapTile*, Arrivals> _arrivals;
    Scope _nextExpiry;
};

} // namespace Palvo
