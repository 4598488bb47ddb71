#include "town/Town.h"

#include "protocol/Serializer.h"
#include "protocol/messages/VectorTile.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

namespace LocalServer {
namespace {

using Palvo::VectorTile;
using Places = std::set<std::pair<int, int>>;

// The corners of everything on a tile, by layer, in its cells from the north-west corner.
std::map<std::string, Places> PlacesOn(int column, int row) {
    const auto tile = Palvo::Serializer::Deserialize<VectorTile>(DrawTownTile(column, row));
    std::map<std::string, Places> places;
    for (const auto& layer : tile.Layers)
        for (const auto& feature : layer.Features) {
            int at[2] = {0, 0};
            for (size_t i = 0; i < feature.Geometry.size();) {
                const uint32_t command = feature.Geometry[i++];
                if ((command & 7) == 7) continue; // closes the outline
                for (uint32_t point = 0; point < command >> 3; ++point) {
                    for (int& axis : at) {
                        const uint32_t step = feature.Geometry[i++];
                        axis += int(step >> 1) ^ -int(step & 1);
                    }
                    places[layer.Name].insert({at[0], at[1]});
                }
            }
        }
    return places;
}

// Where streets and rivers leave one tile, they enter the next.
TEST(TownTest, RunsOnAcrossTheEdgesOfTiles) {
    constexpr int extent = 4096;
    for (const auto& [column, row] : {std::pair(16373, 10897), {32767, 15000}}) {
        const auto west = PlacesOn(column, row), east = PlacesOn((column + 1) % 32768, row);
        for (const char* layer : {"road", "water", "landuse", "building", "tree"})
            EXPECT_TRUE(west.contains(layer));
        int shared = 0;
        for (const auto& [x, y] : west.at("road")) {
            // Beyond the edge, by less than a block: the next tile has the same street.
            if (x <= extent || x > extent + 300 || y < 400 || y > extent - 400) continue;
            const bool isThere =
                std::any_of(east.at("road").begin(), east.at("road").end(), [&](const auto& place) {
                    return std::abs(place.first - (x - extent)) <= 1 && std::abs(place.second - y) <= 1;
                });
            EXPECT_TRUE(isThere) << x << ", " << y;
            ++shared;
        }
        EXPECT_GT(shared, 0);
    }
    EXPECT_EQ(DrawTownTile(16373, 10897), DrawTownTile(16373, 10897));
}

} // namespace
} // namespace LocalServer
