#pragma once

#include "core/Errors.h"
#include "core/OrderedMap.h"
#include "core/Vector2.h"

#include <string>
#include <string_view>
#include <vector>

namespace Palvo {

// Something on the map: a street, a river, a house. Places are shares of the tile's width, eastward and
// northward from its middle.
struct MapFeature {
    enum class Kind { Point = 1, Line = 2, Polygon = 3 };
    using Line = std::vector<Vector2>;

    Kind Form = Kind::Point;
    // The points, the lines, or the outlines of polygons. A hole runs the other way around, and follows the
    // outline that it belongs to.
    std::vector<Line> Lines;
    OrderedMap<std::string, std::string> Tags;
};

// The corners of the smallest rectangle around a feature, in the south-west and in the north-east.
struct FeatureBounds {
    Vector2 Low, High;
    Vector2 Middle() const { return (Low + High) * 0.5f; }
};
FeatureBounds BoundsOf(const MapFeature& feature);

// From a point to a feature, and 0 within an area.
float DistanceTo(const MapFeature& feature, const Vector2& point);

// By layer.
using MapFeatures = OrderedMap<std::string, std::vector<MapFeature>>;

// What is read of a layer.
struct WantedLayer {
    std::vector<std::string> Tags;
    // Its areas are houses: each outline is one of its own, with its holes, and none of more corners than any
    // house has.
    bool HasHouses = false;
};
using WantedLayers = OrderedMap<std::string, WantedLayer>;

struct DamagedTileError : Error {
    using Error::Error;
};

// Reads the wanted layers of an open vector tile, which may be packed with gzip. An empty body is a tile
// without layers. Throws a DamagedTileError for anything else.
MapFeatures ReadVectorTile(std::string_view body, const WantedLayers& wanted);

// A tile of the map: the whole of a service's tile, or one of its parts when the service ends earlier.
struct TilePart {
    int PerSide = 1;
    int Column = 0, Row = 0; // from the north-west corner

    // That of a tile on the one so many levels above.
    static TilePart Above(int column, int row, int levels) {
        const int perSide = 1 << levels;
        return {perSide, column % perSide, row % perSide};
    }
};

// What lies on a part, in shares of its width. Lines and areas run a little over its edges, and meet those of
// the next part there. A house belongs to the part in which its middle lies, and is whole.
MapFeatures CutOut(const MapFeatures& tile, const WantedLayers& wanted, const TilePart& part);

// A service cuts what lies on the edge of its tiles a little beyond it. Of a house that was cut there on both
// tiles, the one in the west or the south has all that it knows, and the other one the rest. Shorter ones are
// whole on one of them.
void ShareLongHouses(std::vector<MapFeature>& houses);

// Whether a house reaches closer than that to one of these places.
bool IsNear(const MapFeature& house, const std::vector<Vector2>& places, float distance);

// Whether a piece of a line lies beyond an edge, where the next part draws it. An area that was cut has such
// sides.
bool IsBeyondTile(const Vector2& from, const Vector2& to);

} // namespace Palvo
