#pragma once

#include "core/DateTime.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/projection/GlobalMercator.h"

#include <optional>

namespace Palvo {

class ILocation;
class ILocationSettingsService;
class IPermissionService;
class ITime;
class LocationPermissionDeniedViewModel;
class LocationSettingsViewModel;
class PromiseTimerRunner;
struct LocationFix;

// Follows the device's positioning, whatever that is. The world's origin moves when the player has gone so
// far that single precision would show.
class AndroidLocationManager final : public ILocationService, public IDisposable, private Owner {
public:
    AndroidLocationManager(ILocation& source, IPermissionService& permissionService,
                           ILocationSettingsService& locationSettingsService,
                           LocationPermissionDeniedViewModel& locationPermissionDeniedViewModel,
                           LocationSettingsViewModel& locationSettingsViewModel, ITime& time,
                           PromiseTimerRunner& timers);

    bool ShouldMove() override { return _shouldMove; }
    void SetShouldMove(bool shouldMove) override { _shouldMove = shouldMove; }
    GeoPoint PlayerCoordinates() override;
    Vector2 CenterTileCoordinates() override { return _centerTileCoordinates; }
    double MetersPerSecond() override { return _metersPerSecond; }

    void Start(IMapper& map) override;
    void SetOrigin(const GeoPoint& coords) override;
    QVector3D ConvertCoordinateToVector(const GeoPoint& coords, float y) override;
    GeoPoint ConvertVectorToCoordinates(const QVector3D& position) override;
    Promise<IMapTile*> GetTilePlayerIsOn() override;
    Promise<Vector2> GetTileIdPlayerIsOn() override;
    double LatLongToDistanceInMeters(const GeoPoint& a, const GeoPoint& b) override;

    void Dispose() override;

private:
    struct LocationInfo {
        GeoPoint LatLong;
        DateTime TimeStamp;
    };

    void StartWithPermission();
    // Shows a screen until it closes itself, then begins anew.
    template <class Screen> void StartAfter(Screen& screen);
    void OnLocationUpdateReceived(const LocationFix& fix);
    void SetPlayerCoordinates(const GeoPoint& coords);
    double CalculateMetersPerSecond() const;
    static double DistanceInMeters(const GeoPoint& a, const GeoPoint& b);

    ILocation& _source;
    IPermissionService& _permissionService;
    ILocationSettingsService& _locationSettingsService;
    LocationPermissionDeniedViewModel& _locationPermissionDeniedViewModel;
    LocationSettingsViewModel& _locationSettingsViewModel;
    ITime& _time;
    PromiseTimerRunner& _timers;

    IMapper* _mapperService = nullptr;
    WorldGPSEncoder _encoder;
    std::optional<GeoPoint> _worldOriginGeoCoordinates; // none before the first fix
    std::optional<LocationInfo> _lastLocationInfo, _currentLocationInfo;
    Vector2 _centerTileCoordinates;
    bool _shouldMove = true;
    double _metersPerSecond = 0;
};

} // namespace Palvo
