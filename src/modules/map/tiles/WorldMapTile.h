#pragma once

#include "api/contracts/IApiClientTile.h"
#include "core/LaterTries.h"
#include "core/Owner.h"
#include "foundation/contracts/IApplicationFocusHandler.h"
#include "modules/map/tiles/IMapTile.h"
#include "stores/map/MapSignals.h"

#include <functional>

namespace Palvo {

class ApplicationFocusHandlerManager;
class IMapVisualizer;
class ITileEntityProvider;

class WorldMapTile final : public IMapTile, public IApplicationFocusHandler, private Owner {
public:
    static constexpr int ParcelsPerSide = 80;

    WorldMapTile(Vector2 tileCoordinates, IMapVisualizer& mapVisualizer,
                 ITileEntityProvider& tileEntityProvider, OnLoadingNewTileSignal& onLoadingNewTileSignal,
                 IApiClientTile& apiClient, ApplicationFocusHandlerManager& applicationFocusHandlerManager);
    ~WorldMapTile() override { Dispose(); }

    const Vector2& TileCoordinate() const override { return _tileCoordinate; }
    SceneObject& Object() const override { return _object; }
    const Grid::Rectangle& ObjectRect() const override { return _tileGrid.GridRect(); }
    Grid::TileGrid& TileGrid() override { return _tileGrid; }
    Owner* WhileOnMap() override { return this; }
    const std::string& ETag() const override { return _eTag; }
    void SetETag(const std::string& tag) override { _eTag = tag; }

    Promise<> SetupAvailableParcels() override;
    Promise<> SetupHotspots() override;
    void CheckForUpdates() override;
    void Dispose() override;

    void OnGainedFocus() override { CheckForUpdates(); }
    void OnLostFocus() override {}

private:
    void SetupEntities();
    // Whoever asks while the answer is on its way shares it, and only a failure is asked for again.
    Promise<> Once(std::optional<Promise<>>& setup, const std::function<Promise<>()>& ask);
    uint32_t X() const { return uint32_t(_tileCoordinate.X); }
    uint32_t Y() const { return uint32_t(_tileCoordinate.Y); }

    const Vector2 _tileCoordinate;
    IMapVisualizer& _mapVisualizer;
    ITileEntityProvider& _tileEntityProvider;
    OnLoadingNewTileSignal& _onLoadingNewTileSignal;
    IApiClientTile& _apiClient;
    ApplicationFocusHandlerManager& _applicationFocusHandlerManager;

    SceneObject& _object;
    Grid::TileGrid _tileGrid;
    std::string _eTag;
    LaterTries _checks; // since one failed
    bool _isDisposed = false;
    std::optional<Promise<>> _availableParcels, _hotspots;
};

} // namespace Palvo
