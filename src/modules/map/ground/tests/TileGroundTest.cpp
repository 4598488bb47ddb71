#include "core/Frames.h"
#include "engine/render/InstanceRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "modules/map/ground/FlatShadow.h"
#include "modules/map/ground/Painter.h"
#include "modules/map/ground/Planting.h"
#include "modules/map/ground/PlayerSight.h"
#include "modules/map/ground/Plots.h"
#include "modules/map/ground/Streets.h"
#include "modules/map/ground/TileMesher.h"
#include "modules/map/ground/TownSquare.h"
#include "tiles/TileFolder.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <fstream>
#include <iterator>
#include <set>

namespace Palvo {
namespace {

std::shared_ptr<const MapVisualizerConfiguration> Look(const std::string& name) {
    return ReadMapConfiguration(name, [](const std::string& document) {
        std::ifstream file(std::string(CONTENT_FOLDER "/mapping/Document/") + document + ".json");
        return std::string(std::istreambuf_iterator<char>(file), {});
    });
}

TEST(TileGroundTest, NightShowsTheSameTownInAnotherLight) {
    const auto day = Look("DayMapConfig0"), night = Look("NightMapConfig0");
    EXPECT_EQ(day->VectorData.size(), night->VectorData.size());
    EXPECT_LT(night->Environment.Sky.B, day->Environment.Sky.B);
}

// What the map makes of four tiles of a real district, which another service sends as one, in other words.
TEST(TileGroundTest, TwoServicesShowTheSameDistrict) {
    const auto look = Look("DayMapConfig0");
    const WantedLayers wanted = look->Wanted();
    struct Sums {
        double Houses = 0, Streets = 0, Waters = 0, Colours = 0;
    };
    const auto sumsOf = [&](int deepestZoom) {
        const TileFolder files(CONTENT_FOLDER "/../local_server/tiles", deepestZoom);
        Sums sums;
        for (int column = 4 * 2619; column < 4 * 2620; ++column)
            for (int row = 4 * 6333; row < 4 * 6334; ++row) {
                const TileFolder::Tile tile = files.Find(16, column, row);
                const MapFeatures features = CutOut(ReadVectorTile(tile.Body, wanted), wanted, tile.Part);
                sums.Houses += double(features.At("building").size());
                const TileGround ground = BuildTileGround(features, *look, 611);
                for (const NotClaimableLand& land : ground.NotClaimable) {
                    sums.Waters += land.IsWater;
                    for (const std::vector<Vector3>& line : land.Lines)
                        for (size_t i = 1; i < line.size(); ++i)
                            sums.Streets += std::hypot(line[i].X - line[i - 1].X, line[i].Z - line[i - 1].Z);
                }
                std::set<std::array<float, 3>> colours;
                for (const TileMesh& mesh : ground.Meshes)
                    for (const MeshVertex& corner : mesh.Shape->Vertices)
                        colours.insert({corner.Tint[0], corner.Tint[1], corner.Tint[2]});
                sums.Colours += double(colours.size());
            }
        return sums;
    };
    const Sums four = sumsOf(15), one = sumsOf(14);
    EXPECT_NEAR(four.Houses, 7200, 100);
    EXPECT_NEAR(one.Houses / four.Houses, 1, 0.02);
    EXPECT_NEAR(one.Streets / four.Streets, 1, 0.05);
    EXPECT_GT(one.Streets, 40'000);
    EXPECT_EQ(one.Waters, four.Waters);
    EXPECT_NEAR(one.Colours / four.Colours, 1, 0.05);
}

// The area of what is to be seen from above at one height.
float PaintedArea(const TileGround& ground, float height) {
    float area = 0;
    for (const TileMesh& part : ground.Meshes)
        for (size_t i = 0; i < part.Shape->Indices.size(); i += 3) {
            const Mesh& mesh = *part.Shape;
            const float* a = mesh.Vertices[mesh.Indices[i]].Position;
            const float* b = mesh.Vertices[mesh.Indices[i + 1]].Position;
            const float* c = mesh.Vertices[mesh.Indices[i + 2]].Position;
            if (std::abs(a[1] - height) < 1e-4f)
                area += ((b[2] - a[2]) * (c[0] - a[0]) - (b[0] - a[0]) * (c[2] - a[2])) /
                        2; // below 0 seen from below
        }
    return area;
}

TEST(TileGroundTest, PaintsAreasWithTheirHolesAndLines) {
    MapVisualizerConfiguration look;
    VectorSubLayer parks{{{"landuse", {}}}}, streets{{{"road", {}}}};
    parks.Paints = {{Color(), 0.1f, 0}};
    streets.Paints = {{Color(), 0.2f, 10}};
    streets.IsNotClaimable = true;
    look.VectorData = {parks, streets};
    MapFeatures features;
    features["landuse"] = {{MapFeature::Kind::Polygon,
                            {{{-0.2f, -0.2f}, {0.2f, -0.2f}, {0.2f, 0.2f}, {-0.2f, 0.2f}},
                             {{-0.1f, -0.1f}, {-0.1f, 0.1f}, {0.1f, 0.1f}, {0.1f, -0.1f}}},
                            {}}};
    features["road"] = {{MapFeature::Kind::Line, {{{-0.4f, 0}, {0, 0}, {0.4f, 0}}}, {}}};
    const TileGround ground = BuildTileGround(features, look, 100);
    EXPECT_NEAR(PaintedArea(ground, GroundHeight), 100 * 100, 1);
    EXPECT_NEAR(PaintedArea(ground, GroundHeight + 0.1f), 40 * 40 - 20 * 20, 1);
    // With a round end on both sides, over the street itself.
    EXPECT_NEAR(PaintedArea(ground, GroundHeight + 0.2f), 80 * 10 + 2 * 71, 4);
    ASSERT_EQ(ground.NotClaimable.size(), 1u);
    EXPECT_FALSE(ground.NotClaimable[0].IsWater);
}

// Such a lake took more than a minute, and such a forest more memory than a phone has.
TEST(TileGroundTest, LeavesOutWhatExceedsAnyRealTown) {
    MapVisualizerConfiguration look;
    VectorSubLayer lakes{{{"water", {}}}}, trees{{{"tree", {}}}};
    lakes.Paints = {{Color(), 0.1f, 0}};
    trees.Models = {{std::make_shared<const Mesh>(), nullptr, false}};
    look.VectorData = {lakes, trees};
    MapFeature::Line star, forest;
    for (int i = 0; i < 81; ++i) { // its sides cross 3159 times
        const float angle = float(i * 40 % 81) * 2 * 3.14159265f / 81;
        star.push_back({0.4f * std::cos(angle), 0.4f * std::sin(angle)});
    }
    for (int i = 0; i < 100'000; ++i) forest.push_back({float(i) / 200'000, 0});
    MapFeatures features;
    features["water"] = {{MapFeature::Kind::Polygon, {star}, {}},
                         {MapFeature::Kind::Polygon, {{{0, 0}, {0.2f, 0}}}, {}}, // which crashed
                         {MapFeature::Kind::Polygon, {{{0, 0}, {0.2f, 0}, {0.2f, 0.2f}, {0, 0.2f}}}, {}}};
    features["tree"] = {{MapFeature::Kind::Point, {forest}, {}}};
    const TileGround ground = BuildTileGround(features, look, 100);
    EXPECT_NEAR(PaintedArea(ground, GroundHeight + 0.1f), 20 * 20, 1);
    size_t things = 0;
    for (const TileSquare& square : ground.Squares) things += square.Things.size();
    EXPECT_GT(things, 10'000u);
    EXPECT_LT(things, 50'000u);

    const std::atomic<bool> mustStop = true;
    EXPECT_TRUE(BuildTileGround(features, look, 100, &mustStop).Meshes.empty());
}

// A house 20 units long and 8 wide, north of which the player stands. The camera looks at them from the
// south.
TEST(PlayerSightTest, WhatHidesThePlayerFades) {
    Frames frames;
    VisualSet visuals;
    Scene scene(frames); // its camera is one of them
    SceneObject& eye = scene.Add("Eye");
    eye.SetLocalPosition({0, 60, -60});
    eye.SetLocalRotation(QQuaternion::fromEulerAngles(45, 0, 0));
    const PlayerSight sight(eye.Add<Camera>(visuals));
    const auto fading = [&](float east, float north, float height = 7) {
        return sight.Fading({east, 0, north}, {10, 0}, {0, 4}, height, 0.8f);
    };
    EXPECT_GT(fading(0, -6), 0.7f);
    EXPECT_EQ(fading(0, -6, 2), 0) << "too low to hide anybody";
    EXPECT_EQ(fading(0, -20), 0) << "the player is seen above it";
    EXPECT_EQ(fading(0, 12), 0) << "it stands behind them";
    EXPECT_EQ(fading(16, -6), 0) << "it stands beside them";
    EXPECT_EQ(sight.Fading({0, 55, -55}, {1, 0}, {0, 1}, 5, 0.8f), 1) << "it stands before the camera itself";
}

TEST(PlayerSightTest, YardsOnLandThatIsToChooseFromFade) {
    Frames frames;
    VisualSet visuals;
    Scene scene(frames);
    SceneObject& eye = scene.Add("Eye");
    eye.SetLocalPosition({0, 60, -60});
    eye.SetLocalRotation(QQuaternion::fromEulerAngles(45, 0, 0));
    const auto land = std::make_shared<const FreeLand>(std::vector<Vector2>{{0, 0}, {8, 0}}, 8);
    const PlayerSight sight(eye.Add<Camera>(visuals), {}, land, 0.5f);
    const auto fading = [&](float east) { return sight.FadingOnLand({east, 0, 0}, {5, 0}, {0, 9}); };
    EXPECT_EQ(fading(2), 0.5f);
    EXPECT_EQ(fading(15), 0.5f) << "a part of it lies there";
    EXPECT_EQ(fading(30), 0);
}

// Of what stands still only changes are looked at. A lamp is shown from near alone, and the camera comes back
// from afar, after the updates of that frame.
TEST(TownSquareTest, TellsWhatHasChanged) {
    Frames frames;
    VisualSet visuals;
    Scene scene(frames);
    Scope moving;
    float distance = 0;
    SceneObject& eye = scene.Add("Eye");
    eye.Add<Camera>(visuals);
    const auto mesh = std::make_shared<const Mesh>();
    TileThing lamp{.Model = {.Shape = mesh, .IsOnlyNear = true}, .Height = 4};
    scene.Add("Square").Add<TownSquare>(TileSquare{.Things = {lamp}}, visuals);
    frames.Tick(
        &moving,
        [&] {
            eye.SetLocalPosition({0, 0, -distance});
        },
        Frames::Late - 1);
    const auto look = [&](float from) {
        distance = from;
        frames.Advance(0.1f);
        return std::pair(visuals.InstancesRevision(), visuals.Instances()[0]->Instances[0].Shape);
    };
    const auto near = look(40), far = look(400), again = look(40);
    EXPECT_EQ(near.second, mesh);
    EXPECT_EQ(far.second, nullptr);
    EXPECT_EQ(again.second, mesh);
    EXPECT_LT(far.first, again.first);
    EXPECT_EQ(look(41).first, again.first);
}

// One of two houses stands before the player, until the camera is elsewhere.
TEST(TownSquareTest, ShadowsGoWithTheirHouses) {
    Frames frames;
    VisualSet visuals;
    Scene scene(frames);
    SceneObject& eye = scene.Add("Eye");
    eye.SetLocalRotation(QQuaternion::fromEulerAngles(45, 0, 0));
    eye.Add<Camera>(visuals);
    const auto house = [](float east, float north, size_t shadow) {
        TileThing thing{.Height = 7, .Arm = {5, 0}, .OtherArm = {0, 4}, .IsHouse = true};
        thing.Place.Rows[0][3] = east;
        thing.Place.Rows[2][3] = north;
        thing.FirstOfShadow = shadow;
        thing.SizeOfShadow = 3;
        return thing;
    };
    const auto shadows = std::make_shared<const Mesh>(Mesh{std::vector<MeshVertex>(6), {0, 1, 2, 3, 4, 5}});
    scene.Add("Square").Add<TownSquare>(
        TileSquare{.Things = {house(30, -6, 0), house(0, -6, 3)}, .Shadows = shadows}, visuals);
    const auto look = [&](float east) {
        eye.SetLocalPosition({east, 60, -60});
        frames.Advance(0.1f);
        return visuals.Renderers()[0]->ShownMesh();
    };
    const auto shown = look(0);
    ASSERT_TRUE(shown->Packed);
    const auto* corners = reinterpret_cast<const uint32_t*>(shown->Packed->Indices.constData());
    EXPECT_NE(corners[0], corners[1]);
    EXPECT_EQ(corners[3], corners[4]) << "it has no area";
    EXPECT_EQ(look(-40), shadows);
}

constexpr float tileWidth = 611;

MapFeature::Line Rectangle(float x, float y, float width, float depth) {
    MapFeature::Line outline{{x, y}, {x, y + depth}, {x + width, y + depth}, {x + width, y}};
    for (Vector2& corner : outline) corner = corner * (1 / tileWidth);
    return outline;
}

// Houses north of a street that runs from west to east, and what the look makes of them.
MapFeatures Quarter(const std::vector<std::pair<MapFeature::Line, std::string>>& buildings) {
    MapFeatures features;
    features["road"] = {
        {MapFeature::Kind::Line, {{{-0.5f, 0}, {0.5f, 0}}}, {{"class", "street"}, {"structure", "none"}}}};
    for (const auto& [outline, type] : buildings)
        features["building"].push_back(
            {MapFeature::Kind::Polygon, {outline}, {{"type", type}, {"height", "9"}}});
    PlantTile(features, *Look("DayMapConfig0"), tileWidth);
    return features;
}

TEST(TownTest, HousesHaveOneSizeAndLookAtTheirStreet) {
    // A barrack of 8 x 30 that stands on end, and one of 33 x 12 along the street.
    const MapFeatures features =
        Quarter({{Rectangle(-100, 14, 8, 30), "house"}, {Rectangle(0, 14, 33, 12), "house"}});
    const std::vector<MapFeature>& houses = features.At("house");
    ASSERT_EQ(houses.size(), 4u) << "the second one is a row";
    for (const MapFeature& house : houses) {
        MapFeature::Line outline = house.Lines[0];
        for (Vector2& corner : outline) corner = corner * tileWidth;
        const Plot plot = PlotOf(outline);
        EXPECT_NEAR(plot.Front.Y, 14, 0.01) << "the front stays where it was";
        EXPECT_NEAR(plot.Back.Y, 1, 0.01);
        EXPECT_NEAR(plot.Width, plot.Front.X < 0 ? 8 : 11, 0.01);
        EXPECT_NEAR(plot.Depth, plot.Front.X < 0 ? 11.1 : 12, 0.01);
    }
    EXPECT_EQ(features.At("doorway")[0].Lines.size(), 4u);
    EXPECT_EQ(features.At("yard").size(), 4u);
    for (const TileSquare& square : BuildTileGround(features, *Look("DayMapConfig0"), tileWidth).Squares)
        for (const TileThing& thing : square.Things) {
            EXPECT_FALSE(thing.IsOnlyOne);
            if (thing.IsHouse) EXPECT_LT(thing.Place.Rows[2][2], 13) << "its model is as deep as it is";
        }
}

TEST(TownTest, BuildingsByWhichPeopleKnowTheirQuarterKeepTheirSize) {
    const MapFeatures features = Quarter({{Rectangle(-100, 14, 18, 30), "church"},
                                          {Rectangle(0, 14, 30, 40), "school"},
                                          {Rectangle(100, 14, 60, 90), "apartments"}});
    EXPECT_FALSE(features.Contains("house"));
    for (const char* landmark : {"church", "school"})
        EXPECT_TRUE(features.At(landmark).at(0).Tags.Contains("stays")) << landmark;
    float heights[3];
    size_t count = 0;
    for (const char* layer : {"church", "school", "hall"}) {
        MapFeatures one;
        one[layer] = features.At(layer);
        MeshBounds bounds;
        for (const TileSquare& square : BuildTileGround(one, *Look("DayMapConfig0"), tileWidth).Squares)
            if (!square.Things.empty()) bounds = square.Bounds;
        EXPECT_GE(bounds.High[2] - bounds.Low[2], 29.9f) << layer;
        heights[count++] = bounds.High[1];
    }
    EXPECT_GT(heights[0], heights[2]) << "a steeple is to be seen from afar";
}

// Where three arms meet there are stripes, and trees stand on pavements alone.
TEST(TownTest, StreetsHaveCrossingsAndTrees) {
    const auto look = Look("DayMapConfig0");
    MapFeatures features;
    const OrderedMap<std::string, std::string> street{{"class", "minor"}};
    features["transportation"] = {
        {MapFeature::Kind::Line, {{{-0.5f, 0}, {0.5f, 0}}, {{0.1f, 0}, {0.1f, 0.5f}}}, street}};
    const Streets streets(features, *look, tileWidth);
    const Vector2 crossing{0.1f * tileWidth, 0};
    ASSERT_FALSE(streets.Stripes().empty());
    for (const MapFeature::Line& stripe : streets.Stripes()) {
        const Vector2 way = stripe[0] - crossing;
        EXPECT_GT(std::max(std::abs(way.X), std::abs(way.Y)), 5) << "not on the other street";
        EXPECT_LT(std::hypot(way.X, way.Y), 12);
    }
    PlantTile(features, *look, tileWidth);
    EXPECT_GT(features.At("streettree").size(), 40u);
    for (const MapFeature& tree : features.At("streettree")) {
        const float distance = streets.Nearest(tree.Lines[0][0] * tileWidth, 100)->Distance;
        EXPECT_GT(distance, 5.5f);
        EXPECT_LT(distance, 9.5f);
    }
}

TEST(TownTest, LightsThatMeetAddUpToNothing) {
    Mesh lights;
    AddLights(lights, {{{0, 0}, 10}, {{6, 0}, 10}, {{6, 0.1f}, 10}});
    float area = 0;
    for (size_t i = 0; i < lights.Indices.size(); i += 3) {
        const auto at = [&](size_t corner) {
            const float* place = lights.Vertices[lights.Indices[i + corner]].Position;
            return Vector2{place[0], place[2]};
        };
        area += std::abs(Cross(at(1) - at(0), at(2) - at(0))) / 2;
    }
    EXPECT_NEAR(area, 2 * 300 - 182, 12) << "of two circles, where they overlap once alone";
}

} // namespace
} // namespace Palvo
