#pragma once

#include "tiles/TileFolder.h"

#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace LocalServer {

// The ground of the map: a district of a real town, whose tiles lie in `local_server/tiles`, and an invented
// one all around it.
//
// A tile of zoom 15 as an open vector tile. It holds four tiles of the map.
std::string DrawTile(int column, int row);

// A parcel of a tile of the map (of zoom 16): parcel p lies p / 80 parcels east and p % 80 north of the
// tile's south-west corner.
struct MapPlace {
    uint32_t TileX = 0, TileY = 0, Parcel = 0;
};
constexpr int ParcelsPerSide = 80;
MapPlace PlaceAt(double latitude, double longitude);
std::pair<double, double> MiddleOf(const MapPlace& place); // latitude and longitude

// Whether there is room on a parcel: not on streets, rails and water. In the invented town houses and trees
// stay where they are as well.
// Elsewhere they go when something comes.
enum class Ground : uint8_t { Taken, UnderHouse, Free, BesideStreet };
std::vector<Ground> GroundOfParcels(int column, int row);

// Finds tiles of the map for GroundOfParcels, in place of the ground above, where it has some.
using FindTile = std::function<Palvo::TileFolder::Tile(int zoom, int column, int row)>;
void UseTiles(const FindTile& find);

} // namespace LocalServer
