#pragma once

#include "map/Inhabitants.h"
#include "world/PlayerRoutes.h"

namespace LocalServer {

// What a player does with what stands on the map: picks things up, captures villages for the empire, and
// helps the visitor, who wants time feathers and has prizes.
void AddExplorerRoutes(PlayerRoutes& routes);

BuildingProto Shown(const Call& call, const SavedTile& tile, const SavedThing& thing);

} // namespace LocalServer
