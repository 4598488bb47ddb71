#include "modules/map/projection/GlobalMercator.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Palvo {
namespace GlobalMercator {
namespace {

constexpr double radians = std::numbers::pi / 180;
constexpr double unitsPerDegree = OriginShift / 180;
constexpr double lastLatitude = 85.0511287798066; // where the map of the world is as high as it is wide

} // namespace

MercatorPoint LatLonToMeters(const GeoPoint& place) {
    const double latitude = std::clamp(place.Latitude, -lastLatitude, lastLatitude);
    return {place.Longitude * unitsPerDegree,
            std::log(std::tan((90 + latitude) * radians / 2)) / radians * unitsPerDegree};
}

GeoPoint MetersToLatLong(const MercatorPoint& point) {
    return {2 * std::atan(std::exp(point.North / unitsPerDegree * radians)) / radians - 90,
            point.East / unitsPerDegree};
}

double Resolution(int zoom) { return 2 * OriginShift / TileSize / std::exp2(zoom); }

Vector2 MetersToTile(const MercatorPoint& point, int zoom) {
    const double edge = Resolution(zoom) * TileSize;
    // What lies on an edge belongs to the tile west or north of it.
    const auto index = [&](double distance) {
        return float(std::clamp(std::ceil(distance / edge) - 1, 0., std::exp2(zoom) - 1));
    };
    return {index(point.East + OriginShift), index(OriginShift - point.North)};
}

MercatorRectangle TileBounds(const Vector2& tile, int zoom) {
    const double edge = Resolution(zoom) * TileSize;
    return {double(tile.X) * edge - OriginShift, OriginShift - double(tile.Y) * edge, edge, -edge};
}

MercatorPoint Difference(const MercatorPoint& from, const MercatorPoint& to) {
    return {std::remainder(to.East - from.East, 2 * OriginShift), to.North - from.North};
}

} // namespace GlobalMercator

QVector3D WorldGPSEncoder::GPSToUCS(const GeoPoint& place) const {
    const MercatorPoint way = GlobalMercator::Difference(_origin, GlobalMercator::LatLonToMeters(place));
    return {float(way.East), 0, float(way.North)};
}

GeoPoint WorldGPSEncoder::USCToGPS(const QVector3D& position) const {
    const double east = _origin.East + double(position.x());
    return GlobalMercator::MetersToLatLong(
        {std::remainder(east, 2 * GlobalMercator::OriginShift), _origin.North + double(position.z())});
}

} // namespace Palvo
