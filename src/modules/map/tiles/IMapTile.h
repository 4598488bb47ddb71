#pragma once

#include "core/Promise.h"
#include "core/Vector2.h"
#include "core/grid/TileGrid.h"
#include "modules/map/projection/GlobalMercator.h"

#include <string>

namespace Palvo {

class SceneObject;

// One tile of the map around the player: its ground, its parcels, and what the server knows of it.
class IMapTile {
public:
    virtual ~IMapTile() = default;

    virtual const Vector2& TileCoordinate() const = 0;     // column and row
    virtual SceneObject& Object() const = 0;               // the parent of what stands on the tile
    virtual const Grid::Rectangle& ObjectRect() const = 0; // in the scene, from its south-west corner
    // 80 x 80 parcels. Parcel p has the indices p / 80 and p % 80, eastward and northward.
    virtual Grid::TileGrid& TileGrid() = 0;
    // Ends what it owns when the tile leaves the map.
    virtual Owner* WhileOnMap() = 0;
    // The version of what stands on the tile.
    virtual const std::string& ETag() const = 0;
    virtual void SetETag(const std::string& tag) = 0;

    // Mark the parcels that may be claimed as usable, and hotspots with what they spawn. The server is asked
    // once, and for free parcels again after something has come or gone.
    virtual Promise<> SetupAvailableParcels() = 0;
    virtual Promise<> SetupHotspots() = 0;
    // Asks the server for the tile's version and loads what stands there again if it has changed.
    virtual void CheckForUpdates() = 0;
    virtual void Dispose() = 0;
};

} // namespace Palvo
