#pragma once

#include "core/Promise.h"
#include "core/Signal.h"
#include "core/Vector2.h"
#include "modules/map/GeoPoint.h"

#include <QVector3D>

namespace Palvo {

class IMapTile;
class IMapper;

// Where the player stands, on earth and in the map's scene. One unit of the scene is one Mercator metre; the
// scene's origin is the centre of the tile in which the player was when it was last set.
class ILocationService {
public:
    static constexpr int Zoom = 16; // of all tiles

    virtual ~ILocationService() = default;
    Event<const Vector2&> OnOriginSet; // with the tile; always before the OnLocationChanged that follows
    Event<const GeoPoint&> OnLocationChanged; // not while ShouldMove is off

    // Off while a screen wants avatar and tiles to stay.
    virtual bool ShouldMove() = 0;
    virtual void SetShouldMove(bool shouldMove) = 0;

    virtual GeoPoint PlayerCoordinates() = 0;    // of the last fix; 0, 0 before the first
    virtual Vector2 CenterTileCoordinates() = 0; // the tile that holds the origin
    virtual double MetersPerSecond() = 0; // between the last two fixes; may be infinite or not a number

    // Leads the player through the permission and the device's setting, then follows the device.
    virtual void Start(IMapper& map) = 0;
    virtual void SetOrigin(const GeoPoint& coords) = 0;
    virtual QVector3D ConvertCoordinateToVector(const GeoPoint& coords, float y) = 0;
    virtual GeoPoint ConvertVectorToCoordinates(const QVector3D& position) = 0;

    virtual Promise<IMapTile*> GetTilePlayerIsOn() = 0; // rejected if the map has no such tile
    virtual Promise<Vector2> GetTileIdPlayerIsOn() = 0; // waits for the first fix
    virtual double LatLongToDistanceInMeters(const GeoPoint& a, const GeoPoint& b) = 0;
};

} // namespace Palvo
