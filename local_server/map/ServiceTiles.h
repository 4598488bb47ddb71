#pragma once

#include "tiles/TileFolder.h"
#include "tiles/TileService.h"

#include <filesystem>

namespace LocalServer {

// The tiles of a service that players have chosen for their map, so that they can claim land where they live.
// Asks for each when it is first needed, and waits for it. What it got stays in a folder, for a day without a
// network; else it throws.
class ServiceTiles {
public:
    // The address of a TileJSON document.
    explicit ServiceTiles(const std::string& document, std::filesystem::path folder = {});

    Palvo::TileFolder::Tile Find(int zoom, int column, int row) const;

private:
    std::string Load(const std::string& address) const;

    std::filesystem::path _folder;
    Palvo::TileService _service;
};

} // namespace LocalServer
