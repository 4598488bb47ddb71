#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// What stands on the tiles of the map.
void AddTileRoutes(PlayerRoutes& routes);

SavedTile& TileOf(const Call& call); // that the request names

// A player's base as another one sees it on the map.
BuildingProto TileBuildingOf(const SavedPlayer& owner, const SavedPlayer& asker, DateTime now);

} // namespace LocalServer
