/*
 * Reads the description of a service of map tiles and builds the addresses of single tiles.
 * ReadTileService takes the first address pattern, the deepest zoom and the attribution from JSON,
 * the last without its HTML; AddressOf then fills in the pattern.
 */
#include "tiles/TileService.h"

#include "core/Errors.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace Palvo {

std::string PlainText(std::string_view html) {
    static constexpr std::pair<std::string_view, std::string_view> signs[] = {
        {"&copy;", "©"}, {"&amp;", "&"}, {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&nbsp;", " "}};
    std::string text;
    bool isMark = false;
    while (!html.empty()) {
        const auto sign =
            std::ranges::find_if(signs, [&](const auto& one) { return html.starts_with(one.first); });
        // A sign is consumed whole and its replacement is not read again, so &amp;lt; ends as &lt;
        // and goes no further.
        if (!isMark && sign != std::end(signs)) {
            text += sign->second;
            html.remove_prefix(sign->first.size());
            continue;
        }
        // The mark opens before its first character could be copied and closes after its last, so
        // neither bracket reaches the text.
        isMark = isMark || html[0] == '<';
        if (!isMark) text += html[0];
        if (html[0] == '>') isMark = false;
        html.remove_prefix(1);
    }
    return text;
}

std::string TileService::AddressOf(int zoom, int column, int row, const std::string& token) const {
    const std::pair<std::string_view, std::string> names[] = {{"{z}", std::to_string(zoom)},
                                                              {"{x}", std::to_string(column)},
                                                              {"{y}", std::to_string(row)},
                                                              {"{token}", token}};
    std::string address;
    for (std::string_view rest = Url; !rest.empty();) {
        // Goes over the pattern once and does not search inserted values, so braces in a token
        // stay as they are. An unknown name in braces is copied unchanged.
        const auto name =
            std::ranges::find_if(names, [&](const auto& one) { return rest.starts_with(one.first); });
        address += name == std::end(names) ? std::string(1, rest[0]) : name->second;
        rest.remove_prefix(name == std::end(names) ? 1 : name->first.size());
    }
    return address;
}

TileService ReadTileService(std::string_view document) {
    try {
        const auto json = nlohmann::json::parse(document);
        // A missing or empty list of tiles throws here and becomes the Error below, while a
        // missing zoom or attribution takes its default.
        TileService service{json.at("tiles").at(0), json.value("maxzoom", TileService::MostZoom),
                            PlainText(json.value("attribution", ""))};
        return service;
    } catch (const nlohmann::json::exception&) {
        throw Error("The service of map tiles does not tell where they are");
    }
}

} // namespace Palvo
