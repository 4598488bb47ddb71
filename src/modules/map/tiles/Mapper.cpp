#include "modules/map/tiles/Mapper.h"

#include "api/records/map/MapEntity.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/tiles/IMapConfigurationProvider.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapVisualizer.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "screens/permissions/LocationScreens.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr int zoom = ILocationService::Zoom;
constexpr float patience = 15; // seconds until a place is missed
constexpr double error = 25;   // in metres, of phones that lie still
constexpr char enteringTask[] = "StartMapping";
constexpr char originTask[] = "MapperOnOriginSet";

} // namespace

Mapper::Mapper(Camera& camera, ILocationService& locationService, MapTileFactory mapTileFactory,
               IMapVisualizer& mapVisualizer, IMapConfigurationProvider& mapConfigurationProvider,
               ILoadingScreenService& loadingScreenService, ITileEntityProvider& tileEntityProvider,
               IDialogService& dialogService, ResetSignal& resetSignal, ITime& time,
               PromiseTimerRunner& timers, LocationPermissionDeniedViewModel& permissionScreen,
               LocationSettingsViewModel& settingsScreen)
    : _camera(camera), _locationService(locationService), _mapTileFactory(std::move(mapTileFactory)),
      _mapVisualizer(mapVisualizer), _mapConfigurationProvider(mapConfigurationProvider),
      _loadingScreenService(loadingScreenService), _tileEntityProvider(tileEntityProvider),
      _dialogService(dialogService), _resetSignal(resetSignal), _time(time), _timers(timers),
      _permissionScreen(permissionScreen), _settingsScreen(settingsScreen) {}

std::vector<Vector2> Mapper::AdjacentTiles(const Vector2& tile, int buffer) {
    const auto count = float(1 << zoom);
    std::vector<Vector2> tiles;
    for (int dy = -buffer; dy <= buffer; ++dy)
        for (int dx = -buffer; dx <= buffer; ++dx) {
            const Vector2 next{std::fmod(tile.X + float(dx) + count, count), tile.Y + float(dy)};
            if (next.Y >= 0 && next.Y < count) tiles.push_back(next);
        }
    return tiles;
}

void Mapper::Awake() {
    _locationService.OnOriginSet.Subscribe(this, [this](const Vector2& tile) { OnOriginSet(tile); });
    _locationService.OnLocationChanged.Subscribe(this,
                                                 [this](const GeoPoint& place) { OnLocationChanged(place); });
}

void Mapper::Start() { _locationService.Start(*this); }

void Mapper::Update() {
    // A player who reads what the permission is for is not kept waiting.
    if (_center || _secondsWithoutPlace >= patience || _permissionScreen.GetScreenIsActive() ||
        _settingsScreen.GetScreenIsActive())
        return;
    _secondsWithoutPlace += _time.DeltaTime();
    if (_secondsWithoutPlace >= patience) ShowUnableToLoad();
}

void Mapper::ShowUnableToLoad() {
    _dialogService
        .DisplayAlert("Unable to load map!", "Unable to load map. Press button to try again.", "Retry", true)
        .Then(this, [this] { _resetSignal.Fire(); });
}

void Mapper::Initialize() {
    _loadingScreenService.Create(enteringTask);
    Log::Trace("", "Mapper.Initialize()");
    _entering.Renew();
    Object()
        .OwnScene()
        .Loop()
        .Run(&_entering, SetupEnvironment())
        .Finally(&_entering, [this] { _loadingScreenService.ReportProgress(enteringTask, 1); })
        .Catch(&_entering, [this](const std::exception& error) {
            Log::Exception(error, "Mapper.SetupEnvironment() Failed!");
            ShowUnableToLoad();
        });
    for (const auto& [place, tile] : _tiles) tile->CheckForUpdates();
    _mapVisualizer.RetryFailedTiles();
}

Routine Mapper::SetupEnvironment() {
    const auto report = [this](float progress) {
        _loadingScreenService.ReportProgress(enteringTask, progress);
    };
    const auto configuration = co_await _mapConfigurationProvider.Configuration();
    _camera.SetLook(configuration->Environment);
    report(0.25f);
    const float start = _time.Time();
    auto place = _timers.Until(&_entering, [this] { return _center.has_value(); });
    co_await place;
    report(0.5f);
    auto ground = _timers.Until(&_entering, [this] {
        return _mapVisualizer.HasGround(
            GlobalMercator::LatLonToTile(_locationService.PlayerCoordinates(), zoom));
    });
    co_await ground;
    while (_time.Time() - start < 2) {
        report(0.75f + (_time.Time() - start) * 0.125f);
        co_await NextFrame{};
    }
}

void Mapper::OnOriginSet(const Vector2& originTile) {
    // Whoever travels may be in a battle.
    if (Object().IsActiveInHierarchy()) _loadingScreenService.Create(originTask);
    Log::Trace(std::to_string(int(originTile.X)) + "," + std::to_string(int(originTile.Y)),
               "World Origin Set");
    _tiles.clear();
    _mapVisualizer.Initialize();
    _center.reset();
    RebuildMap(originTile);
    _timers.Wait(this, 1).Then(this, [this] { _loadingScreenService.ReportProgress(originTask, 1); });
}

void Mapper::OnLocationChanged(const GeoPoint& place) {
    if (_center) { // at the edge of a tile, a phone finds itself now on this side and now on the other
        const MercatorRectangle tile = GlobalMercator::TileBounds(*_center, zoom);
        const MercatorPoint way =
            GlobalMercator::Difference(tile.Center(), GlobalMercator::LatLonToMeters(place));
        if (std::max(std::abs(way.East), std::abs(way.North)) < tile.Width / 2 + error) return;
    }
    const Vector2 center = GlobalMercator::LatLonToTile(place, zoom);
    // It was loaded when the player was a tile away, and nobody has told since what has changed there.
    if (IMapTile* entered = TryGetTile(center)) entered->CheckForUpdates();
    RebuildMap(center);
}

void Mapper::RebuildMap(const Vector2& center) {
    if (_center == center) return;
    _center = center;
    std::vector<Vector2> wanted = AdjacentTiles(center, TileBuffer);
    const auto distance = [&](const Vector2& tile) {
        return std::hypot(tile.X - center.X, tile.Y - center.Y);
    };
    std::stable_sort(wanted.begin(), wanted.end(), [&](const Vector2& a, const Vector2& b) {
        return distance(a) < distance(b); // the player waits for the nearest
    });
    std::erase_if(_tiles, [&](const auto& entry) {
        return std::find(wanted.begin(), wanted.end(), entry.first) == wanted.end();
    });
    for (const Vector2& place : wanted)
        if (!_tiles.contains(place)) _tiles.emplace(place, _mapTileFactory.Create(place));
}

IMapTile* Mapper::TryGetTile(const Vector2& tilePosition) {
    const auto found = _tiles.find(tilePosition);
    return found == _tiles.end() ? nullptr : found->second.get();
}

Promise<std::vector<IMapTile*>> Mapper::GetAllActiveMapTiles() {
    return _locationService.GetTilePlayerIsOn().Then(this, [this](IMapTile* players) {
        std::vector<IMapTile*> tiles;
        for (const Vector2& place : AdjacentTiles(players->TileCoordinate(), TileBuffer))
            if (IMapTile* tile = TryGetTile(place)) tiles.push_back(tile);
        return tiles;
    });
}

Promise<> Mapper::RefreshAllActiveTiles() {
    return GetAllActiveMapTiles().Then(this, [this](const std::vector<IMapTile*>& tiles) {
        for (IMapTile* tile : tiles) _tileEntityProvider.RefreshTileEntities(*tile);
    });
}

} // namespace Palvo
