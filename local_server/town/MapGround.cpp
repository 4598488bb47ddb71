/*
 * Tells what ground each parcel of a map tile has, and converts between latitude and longitude and
 * parcels. GroundOfParcels takes a tile from the function set by UseTiles, else from the tile
 * folder, else cuts it out of a drawn town tile, and then measures the middles of parcels against
 * the roads, water, houses and trees in it. RoomOf holds the distance that each of these needs.
 * Parcels are numbered alike throughout, column by column from the west and northward within a
 * column.
 */
#include "town/MapGround.h"
#include "town/Town.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace LocalServer {
namespace {

using Palvo::MapFeature;
using Palvo::TileFolder;
using Palvo::Vector2;

constexpr int zoomOfMap = 16;
// About 611.5, so one of the 80 parcels along a side is some 7.6 wide.
constexpr float tileWidth = 2 * 20037508.34f / (1 << zoomOfMap); // in Mercator metres, as all lengths here

const TileFolder& RealTiles() {
    static const TileFolder tiles(TILES_FOLDER);
    return tiles;
}

// Shared by UseTiles and GroundOfParcels without a lock, so UseTiles must not run while another
// thread asks for ground.
FindTile& Others() {
    static FindTile find;
    return find;
}

const Palvo::WantedLayers obstacles{{"road", {{"class", "structure"}}},
                                    {"transportation", {{"class", "brunnel"}}},
                                    {"water", {}},
                                    {"waterway", {{"class"}}},
                                    {"building", {{}, true}},
                                    {"tree", {}}};

// How far something is from a parcel's middle at least; 0 if it is in nobody's way.
float RoomOf(const std::string& layer, const MapFeature& feature) {
    const auto is = [&feature](const char* tag, std::initializer_list<std::string_view> values) {
        const std::string* value = feature.Tags.Find(tag);
        return value && std::ranges::find(values, *value) != values.end();
    };
    if (layer == "water") return 9;
    if (layer == "waterway") return is("class", {"wave"}) ? 0.f : 7.f;
    if (layer == "building") return 7;
    if (layer == "tree") return 4.5f;
    // Only lines count in the two road layers. Tunnels leave the ground above them free, while
    // bridges still take it.
    if (feature.Form != MapFeature::Kind::Line || is("structure", {"tunnel"}) || is("brunnel", {"tunnel"}) ||
        is("class", {"path", "pedestrian", "track", "ferry"}))
        return 0;
    return is("class", {"primary", "secondary", "trunk", "motorway"}) ? 13.f : 11.f;
}

} // namespace

MapPlace PlaceAt(double latitude, double longitude) {
    constexpr double parcels = double(1 << zoomOfMap) * ParcelsPerSide; // around the earth
    const double north = std::asinh(std::tan(latitude * std::numbers::pi / 180)) / std::numbers::pi;
    const auto x = uint32_t((longitude + 180) / 360 * parcels), y = uint32_t((1 - north) / 2 * parcels);
    // y counts from the north but parcels count northward, hence the flip: x % 80 = 2 and y % 80 =
    // 0 give parcel 2 * 80 + 79 = 239, the northernmost of the third column.
    return {x / ParcelsPerSide, y / ParcelsPerSide,
            x % ParcelsPerSide * ParcelsPerSide + ParcelsPerSide - 1 - y % ParcelsPerSide};
}

std::pair<double, double> MiddleOf(const MapPlace& place) {
    constexpr double tiles = 1 << zoomOfMap;
    // The division in whole numbers gives the column, and 0.5 leads to the parcel's middle: parcel
    // 239 lies 2.5 / 80 from the west edge and 0.5 / 80 from the north edge.
    const double x = place.TileX + (place.Parcel / ParcelsPerSide + 0.5) / ParcelsPerSide;
    const double y = place.TileY + 1 - (place.Parcel % ParcelsPerSide + 0.5) / ParcelsPerSide;
    return {std::atan(std::sinh((1 - 2 * y / tiles) * std::numbers::pi)) * 180 / std::numbers::pi,
            x / tiles * 360 - 180};
}

std::string DrawTile(int column, int row) {
    const TileFolder::Tile real = RealTiles().Find(TownZoom, column, row);
    return real.Body.empty() ? DrawTownTile(column, row) : real.Body;
}

void UseTiles(const FindTile& find) { Others() = find; }

std::vector<Ground> GroundOfParcels(int column, int row) {
    constexpr float parcel = 1.f / ParcelsPerSide;
    constexpr float besideStreet = 24; // as far from its middle
    TileFolder::Tile tile = Others() ? Others()(zoomOfMap, column, row) : TileFolder::Tile();
    if (tile.Body.empty()) tile = RealTiles().Find(zoomOfMap, column, row);
    const bool isReal = !tile.Body.empty();
    if (!isReal) tile = {DrawTownTile(column / 2, row / 2), Palvo::TilePart::Above(column, row, 1)};
    const Palvo::MapFeatures features =
        CutOut(Palvo::ReadVectorTile(tile.Body, obstacles), obstacles, tile.Part);
    std::vector<Ground> ground(ParcelsPerSide * ParcelsPerSide, Ground::Free);
    for (const bool isAboutRoads : {true, false})
        for (const auto& [layer, ofLayer] : features) {
            const bool isRoad = layer == "road" || layer == "transportation";
            if (isRoad != isAboutRoads) continue;
            for (const MapFeature& feature : ofLayer) {
                const float room = RoomOf(layer, feature) / tileWidth;
                if (room == 0) continue;
                const float reach = isRoad ? besideStreet / tileWidth : room;
                const Palvo::FeatureBounds bounds = BoundsOf(feature);
                // Features run from -0.5 to 0.5 across the tile. What lies beyond is clamped to
                // the outermost parcels, where the distance below decides.
                const auto index = [](float at) {
                    return std::clamp(int((at + 0.5f) / parcel), 0, ParcelsPerSide - 1);
                };
                for (int x = index(bounds.Low.X - reach); x <= index(bounds.High.X + reach); ++x)
                    for (int y = index(bounds.Low.Y - reach); y <= index(bounds.High.Y + reach); ++y) {
                        const float distance = Palvo::DistanceTo(
                            feature, {(float(x) + 0.5f) * parcel - 0.5f, (float(y) + 0.5f) * parcel - 0.5f});
                        Ground& there = ground[size_t(x * ParcelsPerSide + y)];
                        // Whatever the order of features, Taken beats UnderHouse, which beats
                        // BesideStreet, which beats Free. The minimum relies on the order of the
                        // enum, so that a house never frees a taken parcel.
                        if (distance < room && isReal && layer == "building")
                            there = std::min(there, Ground::UnderHouse);
                        else if (distance < room)
                            there = Ground::Taken;
                        else if (isRoad && distance < reach && there == Ground::Free)
                            there = Ground::BesideStreet;
                    }
            }
        }
    return ground;
}

} // namespace LocalServer
