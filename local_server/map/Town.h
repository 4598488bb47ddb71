#pragma once

#include <string>

namespace LocalServer {

// A town that covers the earth: streets, rivers with bridges, parks, squares, houses and trees. Every shape
// is computed from its place in the world, so it is the same each time and runs on across the edges of tiles.
//
// Returns a tile of zoom 16 as an open vector tile, with these layers and tags:
//     water      polygons
//     landuse    polygons, class: park, square, meadow
//     road       lines, class: main, street; bridge: true
//     building   polygons, class: house, hall; height, in metres
//     tree       points
std::string DrawTownTile(int column, int row);

} // namespace LocalServer
