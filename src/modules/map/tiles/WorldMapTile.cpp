#include "modules/map/tiles/WorldMapTile.h"

#include "api/records/map/MapEntity.h"
#include "core/Guid.h"
#include "core/Log.h"
#include "engine/scene/SceneObject.h"
#include "foundation/ApplicationFocusHandlerManager.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/tiles/IMapVisualizer.h"
#include "modules/map/tiles/ITileEntityProvider.h"

namespace Palvo {
namespace {

Grid::Rectangle SquareAround(const SceneObject& object) {
    const auto width = float(GlobalMercator::Resolution(ILocationService::Zoom) * GlobalMercator::TileSize);
    const QVector3D middle = object.LocalPosition();
    return {middle.x() - width / 2, middle.z() - width / 2, width, width};
}

} // namespace

WorldMapTile::WorldMapTile(Vector2 tileCoordinates, IMapVisualizer& mapVisualizer,
                           ITileEntityProvider& tileEntityProvider,
                           OnLoadingNewTileSignal& onLoadingNewTileSignal, IApiClientTile& apiClient,
                           ApplicationFocusHandlerManager& applicationFocusHandlerManager)
    : _tileCoordinate(tileCoordinates), _mapVisualizer(mapVisualizer),
      _tileEntityProvider(tileEntityProvider), _onLoadingNewTileSignal(onLoadingNewTileSignal),
      _apiClient(apiClient), _applicationFocusHandlerManager(applicationFocusHandlerManager),
      _object(mapVisualizer.LoadTile(tileCoordinates)), _tileGrid(SquareAround(_object)) {
    _applicationFocusHandlerManager.Add(*this);
    _tileGrid.CreateGrid({ParcelsPerSide, ParcelsPerSide}, 0, false);
    _tileEntityProvider.OnParcelsTaken.Subscribe(this, [this](const Vector2& tile) {
        if (tile != _tileCoordinate) return;
        _mapVisualizer.TakeParcels(tile, _tileEntityProvider.TakenParcels(*this));
        _availableParcels.reset(); // the server knows what has become free
    });
    SetupEntities();
}

void WorldMapTile::SetupEntities() {
    // No server has this tag: unless the answer brings another, the next check loads the tile again.
    _eTag = NewGuid();
    _tileEntityProvider.RequestTileEntities(int(X()), int(Y()))
        .Then(this,
              [this](const Ref<TileRetrieve>& tile) {
                  if (tile->ETag) _eTag = *tile->ETag;
                  return _tileEntityProvider.CreateTileEntities(tile->Buildings, *this)
                      .Catch(this, [](const std::exception& error) {
                          Log::Exception(std::string("Issue Creating Tile Towers: ") + error.what(),
                                         "Mapper ShowTile");
                      });
              })
        .Catch(this,
               [this](const std::exception& error) {
                   Log::Exception(std::string("Issue Requesting Tile Towers: ") + error.what(),
                                  "ITileEntityProvider.RequestTileEntities()");
                   CheckForUpdates();
               })
        .Then(this, [this] { _onLoadingNewTileSignal.Fire(_tileCoordinate); });
}

void WorldMapTile::CheckForUpdates() {
    // The new tag is kept with what it stands for: if the tile cannot be loaded, the next check tries again.
    const auto check = [this] {
        return _apiClient.Head(X(), Y()).Then(this, [this](const std::string& tag) {
            return tag == _eTag ? Promise<>::Resolved() : _tileEntityProvider.RefreshTileEntities(*this);
        });
    };
    check().Catch(this, [this, check](const std::exception&) { _checks.Begin(check); });
}

Promise<> WorldMapTile::Once(std::optional<Promise<>>& setup, const std::function<Promise<>()>& ask) {
    if (!setup || setup->IsRejected()) setup = ask();
    return *setup;
}

Promise<> WorldMapTile::SetupAvailableParcels() {
    return Once(_availableParcels, [this] {
        return _apiClient.AvailableParcels.Get(X(), Y()).Then(
            this, [this](const Ref<AvailableParcelsRetrieve>& answer) {
                const auto mark = [this](const std::vector<uint32_t>& parcels, bool isUsable) {
                    for (const uint32_t id : parcels)
                        if (Grid::Node* node = _tileGrid.GetNodeFromCellId(int32_t(id)))
                            node->IsUsable = isUsable;
                };
                for (Grid::Node& node : _tileGrid.Nodes()) node.IsUsable = false;
                mark(answer->AvailableParcelIds, true);
                mark(_tileEntityProvider.TakenParcels(*this), false);
            });
    });
}

Promise<> WorldMapTile::SetupHotspots() {
    return Once(_hotspots, [this] {
        return _apiClient.Hotspots.Get(X(), Y()).Then(
            this, [this](const Ref<ParcelHotspotsRetrieve>& answer) {
                for (const ParcelMeta& parcel : answer->ParcelHotspots)
                    if (Grid::Node* node = _tileGrid.GetNodeFromCellId(int32_t(parcel.Id)))
                        node->SpawnType = parcel.SpawningType;
            });
    });
}

void WorldMapTile::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    EndOwned();
    _applicationFocusHandlerManager.Remove(*this);
    _tileEntityProvider.RemoveTileEntities(*this);
    _mapVisualizer.DisposeTile(_tileCoordinate);
}

} // namespace Palvo
