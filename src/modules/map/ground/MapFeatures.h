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
    // The points, the lines, or the outlines of polygons. A hole runs the other way around, clockwise, and
    // follows the outline that it belongs to.
    std::vector<Line> Lines;
    OrderedMap<std::string, std::string> Tags;
};

// By layer.
using MapFeatures = OrderedMap<std::string, std::vector<MapFeature>>;

struct DamagedTileError : Error {
    using Error::Error;
};

// Reads an open vector tile. Throws a DamagedTileError for anything else.
MapFeatures ReadVectorTile(std::string_view body);

} // namespace Palvo
