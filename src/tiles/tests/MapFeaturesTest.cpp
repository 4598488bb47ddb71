#include "tiles/MapFeatures.h"
#include "tiles/Unpack.h"

#include <gtest/gtest.h>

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

} // namespace
} // namespace Palvo
