#include "tiles/MapFeatures.h"
#include "protocol/Serializer.h"
#include "protocol/messages/VectorTile.h"
#include "tiles/Unpack.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

const WantedLayers wanted{{"a", {{"class"}}}, {"house", {{"height"}, true}}};

// A layer "a" with one feature, whose commands are given.
std::string TileWith(char kind, const std::string& geometry, const std::string& tags = "") {
    const auto record = [](char field, const std::string& body) {
        return std::string{char(field << 3 | 2), char(body.size())} + body;
    };
    const std::string feature = record(2, tags) + std::string{3 << 3, kind} + record(4, geometry);
    return record(3, record(1, "a") + record(2, feature) + record(3, "class") + record(4, record(1, "park")));
}

TEST(MapFeaturesTest, ReadsStepsFromPointToPoint) {
    // To (2048, 0), then by (0, 4096) and (-2048, 0), and back.
    const std::string polygon("\x09\x80\x20\x00\x12\x00\x80\x40\xff\x1f\x00\x0f", 12);
    const MapFeatures features = ReadVectorTile(TileWith(3, polygon, std::string("\0\0", 2)), wanted);
    const MapFeature& feature = features.At("a").at(0);
    ASSERT_EQ(feature.Lines.size(), 1u);
    EXPECT_EQ(feature.Lines[0], (MapFeature::Line{{0, 0.5f}, {0, -0.5f}, {-0.5f, -0.5f}}));
    EXPECT_EQ(feature.Tags.At("class"), "park");
}

TEST(MapFeaturesTest, RefusesDamagedTiles) {
    const std::string line("\x09\x00\x00\x0a\x02\x02", 6);
    EXPECT_NO_THROW(ReadVectorTile(TileWith(2, line), wanted));
    for (const std::string& body : {
             std::string("no tile"), TileWith(2, line).substr(0, 20),
             TileWith(2,
                      std::string("\x09\x00\x00\xfa\xff\xff\x0f\x02\x02", 9)), // more points than there are
             TileWith(2, std::string("\x0a\x02\x02", 3)),                      // a line from nowhere
             TileWith(2, std::string("\x09\xfe\xff\xff\xff\x0f\x02", 7)),      // far outside
             TileWith(2, line, std::string("\x00\x07", 2)),                    // an unknown value
         })
        EXPECT_THROW(ReadVectorTile(body, wanted), DamagedTileError);
}

// A layer of houses whose outlines are given in cells from the north-west corner.
std::string HousesAt(const std::vector<std::vector<std::pair<int, int>>>& outlines,
                     const char* layer = "house") {
    VectorTile tile{{{layer, {{{}, 3, {}}}, {}, {}, {}}}};
    std::vector<uint32_t>& steps = tile.Layers[0].Features[0].Geometry;
    std::pair<int, int> at{0, 0};
    for (const auto& outline : outlines) {
        for (size_t i = 0; i < outline.size(); ++i) {
            if (i < 2) steps.push_back(i ? uint32_t(outline.size() - 1) << 3 | 2 : 9);
            for (const int step : {outline[i].first - at.first, outline[i].second - at.second})
                steps.push_back(uint32_t(step) << 1 ^ uint32_t(step >> 31));
            at = outline[i];
        }
        steps.push_back(15);
    }
    return Serializer::Serialize(tile);
}
std::vector<std::pair<int, int>> Square(int x, int y, int width) {
    return {{x, y}, {x + width, y}, {x + width, y + width}, {x, y + width}};
}

TEST(MapFeaturesTest, LeavesOutWhatIsNoHouseAndNothingElse) {
    std::vector<std::pair<int, int>> star, hole = Square(120, 120, 10);
    for (int i = 0; i < 10'000; ++i) star.emplace_back(i % 2 ? 0 : 100, i);
    std::reverse(hole.begin(), hole.end());
    const std::string body =
        HousesAt({Square(100, 100, 50), hole, {{0, 0}, {9, 0}}, Square(300, 100, 50), star});
    const MapFeatures features =
        ReadVectorTile(body + HousesAt({Square(0, 0, 9)}), wanted); // the layer twice
    const std::vector<MapFeature>& houses = features.At("house");
    ASSERT_EQ(houses.size(), 2u);
    EXPECT_EQ(houses[0].Lines.size(), 2u);
    EXPECT_EQ(houses[1].Lines.size(), 1u);
    EXPECT_TRUE(ReadVectorTile("", wanted).IsEmpty());
    EXPECT_TRUE(ReadVectorTile(HousesAt({Square(0, 0, 9)}, "poi"), wanted).IsEmpty());
}

// So many square shares of a tile.
double AreaOf(const MapFeatures& features, const char* layer) {
    double area = 0;
    if (const auto* found = features.Find(layer))
        for (const MapFeature& feature : *found)
            for (const MapFeature::Line& line : feature.Lines)
                for (size_t i = 0; i < line.size(); ++i) {
                    const Vector2 &a = line[i], &b = line[(i + 1) % line.size()];
                    area -= (double(a.X) * double(b.Y) - double(b.X) * double(a.Y)) / 2;
                }
    return area;
}

TEST(MapFeaturesTest, CutsAreasAndKeepsHousesWhole) {
    // An island lies where four parts meet, and a bay enters from the west.
    std::vector<std::pair<int, int>> island = Square(1948, 1948, 200);
    std::reverse(island.begin(), island.end());
    const std::vector<std::pair<int, int>> lake{{500, 500},  {3500, 500},  {3500, 3500}, {500, 3500},
                                                {500, 2500}, {1800, 2500}, {1800, 1500}, {500, 1500}};
    for (const auto& [layer, house] : {std::pair("a", false), {"house", true}}) {
        const MapFeatures tile = ReadVectorTile(HousesAt({lake, island}, layer), wanted);
        double area = 0;
        size_t count = 0;
        for (int part = 0; part < 4; ++part) {
            const MapFeatures cut = CutOut(tile, wanted, {2, part % 2, part / 2});
            area += AreaOf(cut, layer) / 4;
            count += cut.Contains(layer) ? cut.At(layer).size() : 0;
            if (house) continue;
            for (const MapFeature::Line& line : cut.At(layer).at(0).Lines)
                for (const Vector2& point : line)
                    EXPECT_LT(std::max(std::abs(point.X), std::abs(point.Y)), 0.52f);
        }
        // Parts overlap a little.
        EXPECT_NEAR(area, (3000. * 3000 - 1300 * 1000 - 200 * 200) / 4096 / 4096, house ? 1e-6 : 0.02);
        EXPECT_EQ(count, house ? 1u : 4u);
    }
}

// What reaches far beyond the edge of a service's tile is cut there on both tiles.
TEST(MapFeaturesTest, EachTileBuildsItsPartOfALongHouse) {
    const std::vector<std::pair<int, int>> west{{3000, 100}, {4128, 100}, {4128, 200}, {3000, 200}},
        east{{-32, 100}, {900, 100}, {900, 200}, {-32, 200}};
    double area = 0;
    for (const auto& half : {west, east})
        area += AreaOf(CutOut(ReadVectorTile(HousesAt({half}), wanted), wanted, {}), "house");
    EXPECT_NEAR(area * 4096 * 4096, 100 * (1096 + 900), 1); // and nothing twice
    // A short one is whole on the tile of its middle, and missing on the other.
    const auto isThere = [](int from, int to) {
        const MapFeatures tile = ReadVectorTile(
            HousesAt({{{from, 100}, {to, 100}, {to, 120}, {from, 120}}, Square(4100, 900, 28)}), wanted);
        return !CutOut(tile, wanted, {}).At("house").empty();
    };
    EXPECT_FALSE(isThere(4096 - 20, 4096 + 32));
    EXPECT_TRUE(isThere(-20, 40));
}

TEST(MapFeaturesTest, UnpacksUpToALimit) {
    // A hundred times "a".
    const std::string packed(
        "\x1f\x8b\x08\x00\x00\x00\x00\x00\x02\x03\x4b\x4c\xa4\x3d\x00\x00\x64\x7a\x70\xaf\x64\x00\x00\x00",
        24);
    EXPECT_EQ(Unpack(packed, 100), std::string(100, 'a'));
    EXPECT_THROW(Unpack(packed, 99), Error);
    EXPECT_THROW(Unpack(packed.substr(0, 16), 100), Error);
}

} // namespace
} // namespace Palvo
