#include "modules/map/location/AndroidLocationManager.h"

#include "core/ITime.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/ILocation.h"
#include "modules/map/tiles/IMapper.h"
#include "screens/permissions/IPermissionService.h"
#include "screens/permissions/LocationScreens.h"

#include <cmath>
#include <numbers>

namespace Palvo {
namespace {

constexpr double farthestFix = 0.22; // degrees from the origin, in each direction
constexpr double earthMeanRadius = 6371008.7714;
constexpr double perDegree = std::numbers::pi / 180;

bool IsOnEarth(const GeoPoint& place) {
    return std::abs(place.Latitude) <= 90 && std::abs(place.Longitude) <= 180; // no number is neither
}

double Square(double value) { return value * value; }

} // namespace

AndroidLocationManager::AndroidLocationManager(
    ILocation& source, IPermissionService& permissionService,
    ILocationSettingsService& locationSettingsService,
    LocationPermissionDeniedViewModel& locationPermissionDeniedViewModel,
    LocationSettingsViewModel& locationSettingsViewModel, ITime& time, PromiseTimerRunner& timers)
    : _source(source), _permissionService(permissionService),
      _locationSettingsService(locationSettingsService),
      _locationPermissionDeniedViewModel(locationPermissionDeniedViewModel),
      _locationSettingsViewModel(locationSettingsViewModel), _time(time), _timers(timers) {
    source.OnLocationChanged.Subscribe(this, &AndroidLocationManager::OnLocationUpdateReceived);
}

void AndroidLocationManager::Dispose() { _source.Stop(); }

void AndroidLocationManager::Start(IMapper& map) {
    _mapperService = &map;
    if (_permissionService.HasPermission(PermissionType::Location)) return StartWithPermission();
    if (!_permissionService.CanRequestPermission(PermissionType::Location))
        return StartAfter(_locationPermissionDeniedViewModel);
    _permissionService.RequestPermission(PermissionType::Location).Then(this, [this](bool isGranted) {
        if (!isGranted) return StartAfter(_locationPermissionDeniedViewModel);
        Start(*_mapperService);
    });
}

void AndroidLocationManager::StartWithPermission() {
    if (_permissionService.CanRequestPermission(PermissionType::AuthorizationTracking))
        _permissionService.RequestPermission(PermissionType::AuthorizationTracking);
    _locationSettingsService.HasHighAccuracyLocationSettingEnabled()
        .Catch(this, [](const std::exception&) { return false; })
        .Then(this, [this](bool isEnabled) {
            // Every fix counts, also those in one place: they tell that the player has slowed down.
            if (isEnabled) return _source.Start(1, 0);
            StartAfter(_locationSettingsViewModel);
            _locationSettingsViewModel.OnEnableHighAccuracyLocationButtonPressed();
        });
}

template <class Screen> void AndroidLocationManager::StartAfter(Screen& screen) {
    screen.SetScreenIsActive(true);
    _timers.While(this, [&screen] { return screen.GetScreenIsActive(); }).Then(this, [this] {
        Start(*_mapperService);
    });
}

void AndroidLocationManager::OnLocationUpdateReceived(const LocationFix& fix) {
    const GeoPoint place{fix.Latitude, fix.Longitude};
    if (!IsOnEarth(place)) return;
    const auto& origin = _worldOriginGeoCoordinates;
    if (!origin || std::abs(place.Latitude - origin->Latitude) > farthestFix ||
        std::abs(std::remainder(place.Longitude - origin->Longitude, 360)) > farthestFix)
        SetOrigin(place);
    SetPlayerCoordinates(place);
    if (_lastLocationInfo) _metersPerSecond = CalculateMetersPerSecond();
    if (_shouldMove) OnLocationChanged.Raise(place);
}

GeoPoint AndroidLocationManager::PlayerCoordinates() {
    return _currentLocationInfo ? _currentLocationInfo->LatLong : GeoPoint();
}

void AndroidLocationManager::SetPlayerCoordinates(const GeoPoint& coords) {
    _lastLocationInfo = _currentLocationInfo;
    _currentLocationInfo = {coords, _time.NtpUtcTime()};
}

void AndroidLocationManager::SetOrigin(const GeoPoint& coords) {
    SetPlayerCoordinates(coords);
    _centerTileCoordinates = GlobalMercator::LatLonToTile(coords, Zoom);
    const MercatorPoint centre = GlobalMercator::TileBounds(_centerTileCoordinates, Zoom).Center();
    _worldOriginGeoCoordinates = GlobalMercator::MetersToLatLong(centre);
    _encoder.SetLocalOrigin(*_worldOriginGeoCoordinates);
    OnOriginSet.Raise(_centerTileCoordinates);
}

QVector3D AndroidLocationManager::ConvertCoordinateToVector(const GeoPoint& coords, float y) {
    QVector3D place = _encoder.GPSToUCS(coords);
    place.setY(y);
    return place;
}

GeoPoint AndroidLocationManager::ConvertVectorToCoordinates(const QVector3D& position) {
    return _encoder.USCToGPS(position);
}

double AndroidLocationManager::CalculateMetersPerSecond() const {
    const TimeSpan time = _currentLocationInfo->TimeStamp - _lastLocationInfo->TimeStamp;
    return DistanceInMeters(_lastLocationInfo->LatLong, _currentLocationInfo->LatLong) / time.TotalSeconds();
}

double AndroidLocationManager::LatLongToDistanceInMeters(const GeoPoint& a, const GeoPoint& b) {
    return DistanceInMeters(a, b);
}

double AndroidLocationManager::DistanceInMeters(const GeoPoint& a, const GeoPoint& b) {
    const double chord = Square(std::sin((b.Latitude - a.Latitude) * perDegree / 2)) +
                         std::cos(a.Latitude * perDegree) * std::cos(b.Latitude * perDegree) *
                             Square(std::sin((b.Longitude - a.Longitude) * perDegree / 2));
    return 2 * std::atan2(std::sqrt(chord), std::sqrt(1 - chord)) * earthMeanRadius;
}

Promise<Vector2> AndroidLocationManager::GetTileIdPlayerIsOn() {
    if (_worldOriginGeoCoordinates)
        return Promise<Vector2>::Resolved(GlobalMercator::LatLonToTile(PlayerCoordinates(), Zoom));
    return _timers.Until(this, [this] { return _worldOriginGeoCoordinates.has_value(); }).Then(this, [this] {
        return GetTileIdPlayerIsOn();
    });
}

Promise<IMapTile*> AndroidLocationManager::GetTilePlayerIsOn() {
    return GetTileIdPlayerIsOn().Then(this, [this](const Vector2& id) {
        IMapTile* tile = _mapperService->TryGetTile(id);
        if (tile) return tile;
        throw Error("Failed to find tile with Id: (" + std::to_string(int(id.X)) + ", " +
                    std::to_string(int(id.Y)) + ")");
    });
}

} // namespace Palvo
