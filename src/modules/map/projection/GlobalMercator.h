#pragma once

#include "core/Vector2.h"
#include "modules/map/GeoPoint.h"

#include <QVector3D>

namespace Palvo {

// A point of the Mercator projection, in its metres from latitude and longitude 0. They are shorter than
// those on the ground, the more so the further from the equator.
struct MercatorPoint {
    double East = 0;
    double North = 0;
    bool operator==(const MercatorPoint&) const = default;
};

struct MercatorRectangle {
    double X = 0; // of the north-west corner
    double Y = 0;
    double Width = 0;
    double Height = 0; // below 0: it runs southward

    MercatorPoint Center() const { return {X + Width / 2, Y + Height / 2}; }
};

// The projection of the map, and its division into tiles: 2^zoom columns from west to east, as many rows from
// north to south. Places beyond the last row belong to it.
namespace GlobalMercator {

constexpr int TileSize = 256;                      // pixels
constexpr double OriginShift = 20037508.342789244; // half the width of the world

MercatorPoint LatLonToMeters(const GeoPoint& place);
GeoPoint MetersToLatLong(const MercatorPoint& point);
double Resolution(int zoom); // metres a pixel
Vector2 MetersToTile(const MercatorPoint& point, int zoom);
MercatorRectangle TileBounds(const Vector2& tile, int zoom);
inline Vector2 LatLonToTile(const GeoPoint& place, int zoom) {
    return MetersToTile(LatLonToMeters(place), zoom);
}
// The way from one point to another, the short way around the earth.
MercatorPoint Difference(const MercatorPoint& from, const MercatorPoint& to);

} // namespace GlobalMercator

// Turns places on earth into places of the map's scene, and back: x is Mercator metres east of the origin, z
// north of it. Whatever stands on the map is placed by it, so that all agree.
class WorldGPSEncoder {
public:
    void SetLocalOrigin(const GeoPoint& origin) { _origin = GlobalMercator::LatLonToMeters(origin); }
    QVector3D GPSToUCS(const GeoPoint& place) const;
    GeoPoint USCToGPS(const QVector3D& position) const;

private:
    MercatorPoint _origin;
};

} // namespace Palvo
