#pragma once

#include "engine/scene/Component.h"
#include "modules/map/GeoPoint.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/MapTileFactory.h"

#include <unordered_map>

namespace Palvo {

class Camera;
class IDialogService;
class ILoadingScreenService;
class ILocationService;
class IMapConfigurationProvider;
class IMapVisualizer;
class ITileEntityProvider;
class ITime;
class LocationPermissionDeniedViewModel;
class LocationSettingsViewModel;
class PromiseTimerRunner;
struct ResetSignal;

// The world of the map: a block of tiles around the player's. It stays when another module is entered.
class Mapper final : public Component, public IMapper {
public:
    Mapper(Camera& camera, ILocationService& locationService, MapTileFactory mapTileFactory,
           IMapVisualizer& mapVisualizer, IMapConfigurationProvider& mapConfigurationProvider,
           ILoadingScreenService& loadingScreenService, ITileEntityProvider& tileEntityProvider,
           IDialogService& dialogService, ResetSignal& resetSignal, ITime& time, PromiseTimerRunner& timers,
           LocationPermissionDeniedViewModel& permissionScreen, LocationSettingsViewModel& settingsScreen);

    void Initialize() override;
    IMapTile* TryGetTile(const Vector2& tilePosition) override;
    Promise<> RefreshAllActiveTiles() override;
    Promise<std::vector<IMapTile*>> GetAllActiveMapTiles() override;

    // The tiles around one, row by row. East of the last column lies the first.
    static std::vector<Vector2> AdjacentTiles(const Vector2& tile, int buffer);

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void OnOriginSet(const Vector2& originTile);
    void OnLocationChanged(const GeoPoint& place);
    void RebuildMap(const Vector2& center);
    Routine SetupEnvironment();
    void ShowUnableToLoad();

    Camera& _camera;
    ILocationService& _locationService;
    MapTileFactory _mapTileFactory;
    IMapVisualizer& _mapVisualizer;
    IMapConfigurationProvider& _mapConfigurationProvider;
    ILoadingScreenService& _loadingScreenService;
    ITileEntityProvider& _tileEntityProvider;
    IDialogService& _dialogService;
    ResetSignal& _resetSignal;
    ITime& _time;
    PromiseTimerRunner& _timers;
    LocationPermissionDeniedViewModel& _permissionScreen;
    LocationSettingsViewModel& _settingsScreen;

    std::unordered_map<Vector2, Owned<IMapTile>> _tiles;
    std::optional<Vector2> _center; // of the block; none before the first place
    float _secondsWithoutPlace = 0;
    Scope _entering;
};

} // namespace Palvo
