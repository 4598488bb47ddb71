#pragma once

#include <string>

namespace LocalServer {

// A town that covers the earth: streets, rivers with bridges, parks, squares, houses and trees. Every shape
// is computed from its place in the world, so it is the same each time and runs on across the edges of tiles.
//
// Returns a tile of this zoom as an open vector tile, with these layers and tags:
//     water      polygons
//     landuse    polygons, class: park, pedestrian, grass
//     road       lines, class: tertiary, street, path; structure: bridge
//     building   polygons, height: in metres
//     tree, flowers, lamp   points
constexpr int TownZoom = 15;
std::string DrawTownTile(int column, int row);

} // namespace LocalServer
