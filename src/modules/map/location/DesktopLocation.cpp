#include "modules/map/location/DesktopLocation.h"

#include "api/records/map/MapEntity.h"
#include "core/Frames.h"
#include "engine/contracts/InputEvents.h"
#include "foundation/Configuration.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/projection/GlobalMercator.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

#include <cmath>
#include <cstdio>
#include <numbers>

namespace Palvo {
namespace {

// For players without a base.
GeoPoint StartPlace() {
    GeoPoint place{40.7174, -74.0121};
    std::sscanf(Configuration::CurConfig().StartPlace.value_or("").c_str(), "%lf,%lf", &place.Latitude,
                &place.Longitude);
    return place;
}

constexpr double metersPerDegree = 6371008.7714 * std::numbers::pi / 180;
constexpr int parcels = 80; // on each side of a tile

// In front of the base, as the map's camera first sees it.
GeoPoint PlaceBeside(const MapEntitySummary& base) {
    const MercatorRectangle tile = GlobalMercator::TileBounds(base.Location, ILocationService::Zoom);
    const double parcel = tile.Width / parcels;
    return GlobalMercator::MetersToLatLong({tile.X + parcel * (base.ParcelId / parcels + 0.5),
                                            tile.Y + tile.Height + parcel * (base.ParcelId % parcels - 3.5)});
}

} // namespace

DesktopLocation::DesktopLocation(Frames& frames, InputEvents& input, Lazy<IPlayerBaseInfoProvider> playerBase)
    : _frames(frames), _playerBase(std::move(playerBase)) {
    input.KeyChanged.Subscribe(this, [this](Key key, bool isDown) {
        if (isDown)
            _held.insert(key);
        else
            _held.erase(key);
    });
    input.FocusChanged.Subscribe(this, [this](bool hasFocus) {
        if (!hasFocus) _held.clear();
    });
    frames.Tick(this, [this] { Tick(); });
}

void DesktopLocation::Start(float, float) {
    if (_status == LocationStatus::Running || _status == LocationStatus::Initializing) return;
    _status = LocationStatus::Initializing;
    _untilNextFix = 0;
    if (_place) return;
    const auto begin = [this](const GeoPoint& place) {
        if (!_place) _place = place;
    };
    _playerBase->GetBaseSummary()
        .Then(this, [begin](const Ref<MapEntitySummary>& base) { begin(PlaceBeside(*base)); })
        .Catch(this, [begin](const std::exception&) { begin(StartPlace()); });
}

void DesktopLocation::Stand(const GeoPoint& place) {
    _way.reset();
    _place = place;
    _untilNextFix = 0;
}

Promise<> DesktopLocation::Walk(double east, double north, double metersPerSecond) {
    _way = Way{east, north, metersPerSecond, {}};
    return _way->Arrival;
}

void DesktopLocation::Tick() {
    if (!_place || _status == LocationStatus::Stopped) return;
    const double seconds = double(_frames.DeltaTime());
    if (_way)
        FollowWay(seconds);
    else
        FollowKeys(seconds);
    _untilNextFix -= seconds;
    if (_untilNextFix <= 0) GiveFix();
}

void DesktopLocation::FollowKeys(double seconds) {
    const auto direction = [this](Key forth, Key back) {
        return double(_held.contains(forth)) - double(_held.contains(back));
    };
    const double east = direction(Key::Right, Key::Left), north = direction(Key::Up, Key::Down);
    if (east == 0 && north == 0) return;
    const double way = (_held.contains(Key::Shift) ? RidingSpeed : WalkingSpeed) * seconds;
    Move(way * east / std::hypot(east, north), way * north / std::hypot(east, north));
}

void DesktopLocation::FollowWay(double seconds) {
    const double left = std::hypot(_way->East, _way->North);
    const double share = left > 0 ? std::min(1., _way->Speed * seconds / left) : 1;
    const double east = _way->East * share, north = _way->North * share;
    Move(east, north);
    _way->East -= east;
    _way->North -= north;
    if (share < 1) return;
    const Promise<> arrival = _way->Arrival;
    _way.reset();
    arrival.Resolve();
}

void DesktopLocation::Move(double east, double north) {
    _place->Latitude += north / metersPerDegree;
    _place->Longitude += east / metersPerDegree / std::cos(_place->Latitude * std::numbers::pi / 180);
    _place->Longitude = std::remainder(_place->Longitude, 360);
}

void DesktopLocation::GiveFix() {
    _untilNextFix = std::max(0., _untilNextFix + 1);
    _status = LocationStatus::Running;
    _lastFix = {_place->Latitude, _place->Longitude, 0, 5, DateTime::SystemUtcNow()};
    OnLocationChanged.Raise(_lastFix);
}

} // namespace Palvo
