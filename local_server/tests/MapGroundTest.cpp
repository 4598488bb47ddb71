#include "core/tests/OwnFolder.h"
#include "town/MapGround.h"
#include "map/ServiceTiles.h"

#include <gtest/gtest.h>

#include <cmath>
#include <fstream>

namespace LocalServer {
namespace {

using Palvo::MapFeature;
using Palvo::Vector2;

constexpr int column = 10476, row = 25332; // in the real district

size_t ParcelAt(const Vector2& spot) {
    return size_t(int((spot.X + 0.5f) * ParcelsPerSide) * ParcelsPerSide +
                  int((spot.Y + 0.5f) * ParcelsPerSide));
}

TEST(MapGroundTest, LandIsFreeUnderHousesAndNowhereOnAStreet) {
    const Palvo::WantedLayers wanted{{"road", {{"structure", "class"}}}, {"building", {{}, true}}};
    const auto features = CutOut(Palvo::ReadVectorTile(DrawTile(column / 2, row / 2), wanted), wanted,
                                 Palvo::TilePart::Above(column, row, 1));
    const std::vector<Ground> ground = GroundOfParcels(column, row);
    size_t onStreets = 0, underHouses = 0;
    for (const MapFeature& street : features.At("road")) {
        if (street.Tags.At("class") == "path" || street.Tags.At("structure") == "tunnel") continue;
        for (const MapFeature::Line& line : street.Lines)
            for (const Vector2& spot : line) {
                if (std::max(std::abs(spot.X), std::abs(spot.Y)) >= 0.5f) continue;
                EXPECT_EQ(ground[ParcelAt(spot)], Ground::Taken);
                ++onStreets;
            }
    }
    for (const MapFeature& house : features.At("building"))
        underHouses += ground[ParcelAt(BoundsOf(house).Middle())] != Ground::Taken;
    EXPECT_GT(onStreets, 30u);
    EXPECT_GT(underHouses, features.At("building").size() * 8 / 10);
}

TEST(MapGroundTest, LandComesFromTheServiceThatPlayersHaveChosen) {
    // The district's own tile at zoom 14, as a service that has no other.
    const Palvo::OwnFolder folder;
    const std::string document = folder / "tiles.json";
    std::ofstream(document) << R"({"tiles": ["file://)" TILES_FOLDER
                               R"(/openmaptiles-{z}-{x}-{y}.mvt.gz"], "maxzoom": 14})";
    const std::vector<Ground> own = GroundOfParcels(column, row);
    UseTiles([tiles = ServiceTiles("file://" + document)](int zoom, int x, int y) {
        return tiles.Find(zoom, x, y);
    });
    const std::vector<Ground> there = GroundOfParcels(column, row);
    const std::vector<Ground> invented = GroundOfParcels(0, row);
    UseTiles(nullptr);
    size_t same = 0;
    for (size_t i = 0; i < own.size(); ++i) same += own[i] == there[i];
    EXPECT_GT(same, own.size() * 95 / 100);
    EXPECT_EQ(invented, GroundOfParcels(0, row)) << "it has no tile there";
    EXPECT_ANY_THROW(ServiceTiles("http://127.0.0.1:9/tiles.json"));
}

TEST(MapGroundTest, FindsAPlaceAndItsMiddle) {
    const MapPlace place = PlaceAt(37.7664, -122.4481);
    EXPECT_EQ(place.TileX, 10477u);
    EXPECT_EQ(place.TileY, 25332u);
    EXPECT_EQ(place.Parcel, 0u); // in the south-west corner
    const auto [latitude, longitude] = MiddleOf(place);
    EXPECT_NEAR(latitude, 37.7664, 0.0001);
    EXPECT_NEAR(longitude, -122.4481, 0.0001);
}

} // namespace
} // namespace LocalServer
