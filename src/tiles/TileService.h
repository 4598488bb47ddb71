#pragma once

#include <string>
#include <string_view>

namespace Palvo {

// Where the tiles of a service are, and what it wants to be said where they are shown.
struct TileService {
    static constexpr int MostZoom = 16, LeastZoom = 12;

    std::string Url; // with {z}, {x}, {y} and, where the service wants it, {token}
    int DeepestZoom = MostZoom;
    std::string Notice;

    std::string AddressOf(int zoom, int column, int row, const std::string& token = "") const;
};

// Reads the document in which services tell of themselves (TileJSON). Throws an Error for anything else.
TileService ReadTileService(std::string_view document);

// Text without the marks of a web page.
std::string PlainText(std::string_view html);

} // namespace Palvo
