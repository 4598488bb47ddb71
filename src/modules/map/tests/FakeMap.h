#pragma once

#include "core/Errors.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"

namespace Palvo {

// A player who stands on a tile.
struct FakeLocation : ILocationService {
    Vector2 Tile;
    explicit FakeLocation(const Vector2& tile = {5, 6}) : Tile(tile) {}

    bool ShouldMove() override { return true; }
    void SetShouldMove(bool) override {}
    GeoPoint PlayerCoordinates() override { return {}; }
    Vector2 CenterTileCoordinates() override { return Tile; }
    double MetersPerSecond() override { return 0; }
    void Start(IMapper&) override {}
    void SetOrigin(const GeoPoint&) override {}
    QVector3D ConvertCoordinateToVector(const GeoPoint&, float) override { return {}; }
    GeoPoint ConvertVectorToCoordinates(const QVector3D&) override { return {}; }
    Promise<IMapTile*> GetTilePlayerIsOn() override { return {}; }
    Promise<Vector2> GetTileIdPlayerIsOn() override { return Promise<Vector2>::Resolved(Tile); }
    double LatLongToDistanceInMeters(const GeoPoint&, const GeoPoint&) override { return 0; }
};

// A map without tiles.
struct FakeMapper : IMapper {
    void Initialize() override {}
    IMapTile* TryGetTile(const Vector2&) override { return nullptr; }
    Promise<> RefreshAllActiveTiles() override { return Promise<>::Resolved(); }
    Promise<std::vector<IMapTile*>> GetAllActiveMapTiles() override { return {}; }
};

// Its parcels are ten units wide, and its south-west corner is so many tiles from the scene's origin.
struct FakeMapTile final : IMapTile, Owner {
    static constexpr float Parcel = 10, Side = 80 * Parcel;

    FakeMapTile(SceneObject& object, const Vector2& place, bool isFree, int east = 0, int north = 0)
        : _object(object), _place(place), _grid({float(east) * Side, float(north) * Side, Side, Side}) {
        _grid.CreateGrid({80, 80}, 0, isFree);
    }
    const Vector2& TileCoordinate() const override { return _place; }
    SceneObject& Object() const override { return _object; }
    const Grid::Rectangle& ObjectRect() const override { return _grid.GridRect(); }
    Grid::TileGrid& TileGrid() override { return _grid; }
    Owner* WhileOnMap() override { return this; }
    const std::string& ETag() const override { return _tag; }
    void SetETag(const std::string& tag) override { _tag = tag; }
    Promise<> SetupAvailableParcels() override { return Promise<>::Resolved(); }
    Promise<> SetupHotspots() override { return Promise<>::Resolved(); }
    void CheckForUpdates() override {}
    void Dispose() override {}

private:
    SceneObject& _object;
    const Vector2 _place;
    Grid::TileGrid _grid;
    std::string _tag;
};

} // namespace Palvo
