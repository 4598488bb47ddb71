#pragma once

#include "tiles/MapFeatures.h"

#include <filesystem>
#include <map>
#include <string>
#include <tuple>
#include <utility>

namespace Palvo {

// Vector tiles in the files of a folder, called ZOOM-COLUMN-ROW.mvt or .mvt.gz, with or without a word before
// it.
class TileFolder {
public:
    struct Tile {
        std::string Body; // empty if there is none
        TilePart Part;
    };

    explicit TileFolder(const std::filesystem::path& folder, int deepestZoom = 16);

    // The deepest one on which a tile of the map lies, and which part of it that is.
    Tile Find(int zoom, int column, int row) const;
    // Of all tiles, in shares of the world from its north-west corner.
    std::pair<double, double> Middle() const;

private:
    std::map<std::tuple<int, int, int>, std::filesystem::path> _files; // by zoom, column and row
};

} // namespace Palvo
