#include "modules/map/projection/GlobalMercator.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(ProjectionTest, FindsTheTileOfAPlace) {
    constexpr struct {
        GeoPoint Place;
        Vector2 Tile;
    } cases[] = {
        {{51.5, -0.12}, {32746, 21794}},
        {{0.001, 0.001}, {32768, 32767}},
        {{-0.001, -0.001}, {32767, 32768}},
        {{0, 0}, {32767, 32767}}, // what lies on an edge belongs to the tile west and north of it
        {{90, -180}, {0, 0}},
        {{-90, 180}, {65535, 65535}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(GlobalMercator::LatLonToTile(c.Place, 16), c.Tile) << c.Place.Latitude;
}

TEST(ProjectionTest, TilesAreAsWideEverywhere) {
    for (const Vector2 tile : {Vector2{0, 0}, Vector2{64584, 39877}}) {
        const MercatorRectangle bounds = GlobalMercator::TileBounds(tile, 16);
        EXPECT_NEAR(bounds.Width, 611.4962, 1e-4);
        EXPECT_EQ(bounds.Height, -bounds.Width);
        EXPECT_EQ(GlobalMercator::MetersToTile(bounds.Center(), 16), tile);
    }
}

TEST(ProjectionTest, PlacesStandWhereTheirTileSays) {
    // As far from the origin as a place may be.
    const GeoPoint origin{60, 10}, place{60.22, 10.22};
    WorldGPSEncoder encoder;
    encoder.SetLocalOrigin(origin);
    const QVector3D position = encoder.GPSToUCS(place);
    const Vector2 tile = GlobalMercator::LatLonToTile(place, 16);
    const MercatorPoint toTile = GlobalMercator::Difference(GlobalMercator::LatLonToMeters(origin),
                                                            GlobalMercator::TileBounds(tile, 16).Center());
    EXPECT_LE(std::abs(double(position.x()) - toTile.East), 305.8);
    EXPECT_LE(std::abs(double(position.z()) - toTile.North), 305.8);
    const GeoPoint back = encoder.USCToGPS(position);
    EXPECT_NEAR(back.Latitude, place.Latitude, 1e-7);
    EXPECT_NEAR(back.Longitude, place.Longitude, 1e-7);
}

TEST(ProjectionTest, TheMapGoesOnBeyondTheLastMeridian) {
    WorldGPSEncoder encoder;
    encoder.SetLocalOrigin({-16.8, 179.999});
    const QVector3D east = encoder.GPSToUCS({-16.8, -179.999});
    EXPECT_NEAR(east.x(), 222.6, 0.1);
    EXPECT_NEAR(encoder.USCToGPS(east).Longitude, -179.999, 1e-6);
}

} // namespace
} // namespace Palvo
