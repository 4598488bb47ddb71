/*
 * Indexes the tiles of a folder by the numbers in their names, and reads a file when it is asked
 * for. Where a tile is missing, Find goes up level by level to a coarser one that contains it.
 */
#include "tiles/TileFolder.h"

#include <fstream>
#include <iterator>
#include <regex>

namespace Palvo {

TileFolder::TileFolder(const std::filesystem::path& folder, int deepestZoom) {
    // The limits on the digits keep the numbers within the range of std::stoi.
    static const std::regex place("(?:^|-)(\\d{1,2})-(\\d{1,6})-(\\d{1,6})\\.mvt(\\.gz)?$");
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        const std::string name = file.path().filename().string();
        std::smatch match;
        if (std::regex_search(name, match, place) && std::stoi(match[1]) <= deepestZoom)
            _files[{std::stoi(match[1]), std::stoi(match[2]), std::stoi(match[3])}] = file.path();
    }
}

TileFolder::Tile TileFolder::Find(int zoom, int column, int row) const {
    for (int above = 0; above <= zoom; ++above) {
        // Each level halves column and row: column 5, row 3 at zoom 15 lies on column 2, row 1 at
        // zoom 14.
        const auto found = _files.find({zoom - above, column >> above, row >> above});
        if (found == _files.end()) continue;
        std::ifstream file(found->second, std::ios::binary);
        return {std::string(std::istreambuf_iterator<char>(file), {}), TilePart::Above(column, row, above)};
    }
    return {};
}

std::pair<double, double> TileFolder::Middle() const {
    std::pair<double, double> middle{0, 0};
    for (const auto& [place, file] : _files) {
        const auto& [zoom, column, row] = place;
        // An empty folder never gets to this division, and its middle is (0, 0).
        middle.first += (column + 0.5) / double(1 << zoom) / double(_files.size());
        middle.second += (row + 0.5) / double(1 << zoom) / double(_files.size());
    }
    return middle;
}

} // namespace Palvo
