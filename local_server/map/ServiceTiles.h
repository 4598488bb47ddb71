#pragma once

#include "tiles/TileFolder.h"
#include "tiles/TileService.h"

namespace LocalServer {

// The tiles of a service that players have chosen for their map, so that they can claim land where they live.
// Asks for each when it is first needed, and waits for it.
class ServiceTiles {
public:
    explicit ServiceTiles(const std::string& document); // the address of a TileJSON document

    Palvo::TileFolder::Tile Find(int zoom, int column, int row) const;

private:
    Palvo::TileService _service;
};

} // namespace LocalServer
