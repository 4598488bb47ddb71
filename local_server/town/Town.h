#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace LocalServer {

// A town that covers the earth: streets, rivers with bridges, parks, squares, houses and trees. Every shape
// is computed from its place in the world, so it is the same each time and runs on across the edges of tiles.
//
// Returns a tile of zoom 16 as an open vector tile, with these layers and tags:
//     water      polygons
//     landuse    polygons, class: park, pedestrian, grass
//     road       lines, class: tertiary, street, path; structure: bridge
//     building   polygons, height: in metres
//     tree, flowers, lamp   points
std::string DrawTownTile(int column, int row);

// Whether there is room on a parcel, between streets, houses, trees and water.
enum class Ground : uint8_t { Taken, Free, BesideStreet };
constexpr int ParcelsPerSide = 80;
// Parcel p of a tile lies p / 80 parcels east and p % 80 north of its south-west corner.
std::vector<Ground> GroundOfParcels(int column, int row);

} // namespace LocalServer
