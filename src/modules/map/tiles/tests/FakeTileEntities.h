#pragma once

#include "api/records/map/MapEntity.h"
#include "modules/map/tiles/ITileEntityProvider.h"

namespace Palvo {

// A map on which nothing stands.
struct FakeTileEntities : ITileEntityProvider {
    using Found = Promise<MapBuilding*>;
    std::vector<Ref<MapEntity>> Created;
    std::string Wanted; // by its identifier

    Promise<Ref<TileRetrieve>> RequestTileEntities(int, int) override { return None<Ref<TileRetrieve>>(); }
    Promise<> CreateTileEntities(const std::vector<Ref<MapEntity>>& entities, IMapTile&) override {
        Created.insert(Created.end(), entities.begin(), entities.end());
        return Promise<>::Resolved();
    }
    Promise<> RefreshTileEntities(IMapTile&) override { return Promise<>::Resolved(); }
    std::vector<uint32_t> TakenParcels(const IMapTile&) const override { return {}; }
    void RemoveTileEntities(const IMapTile&) override {}
    Found CreateBuilding(IMapTile&, int, TileEntityTypeEnum) override { return None<MapBuilding*>(); }
    Found GetCreatedBuildingById(const std::string& id) override {
        Wanted = id;
        return None<MapBuilding*>();
    }
    Found GetCreatedBuildingByLocation(int, int, int, uint32_t) override { return None<MapBuilding*>(); }
    Found GetClosestCreatedBuildingByType(const IMapTile&, const Grid::Node&,
                                          const std::vector<TileEntityTypeEnum>&) override {
        return None<MapBuilding*>();
    }
    Promise<> RemoveAllTileEntitiesAtPosition(int, int, int) override { return None<void>(); }
    Promise<> RemoveTileEntityAtElevation(int, int, int, uint32_t) override { return None<void>(); }
    Promise<std::vector<MapBuilding*>> GetAllCreatedBuildings() override {
        return Promise<std::vector<MapBuilding*>>::Resolved(std::vector<MapBuilding*>());
    }

private:
    template <class T> static Promise<T> None() {
        return Promise<T>::Rejected(Error("Nothing stands there"));
    }
};

} // namespace Palvo
