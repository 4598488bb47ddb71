/*
 * Draws one tile of a town that is computed rather than stored. Chance turns block coordinates
 * into fixed numbers, and RiverAt, Crossing, StreetFrom and KindOfBlock build the plan from these,
 * so neighbouring tiles work out the same streets and blocks on their own. TileDrawer goes through
 * the blocks and rivers around its tile, converts their shapes to tile cells and hands those that
 * touch the tile to a VectorTileWriter. Within a block the buildings come first, since they record
 * in _taken where trees and flowers cannot stand.
 */
#include "town/Town.h"
#include "town/VectorTileWriter.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <string_view>

namespace LocalServer {
namespace {

using Kind = VectorTileWriter::Kind;

// All lengths are in Mercator metres, eastward and northward from the south-west corner of the world.
constexpr double worldWidth = 2 * 20037508.342789244;
constexpr int tiles = 1 << TownZoom;
constexpr double tileWidth = worldWidth / tiles;
constexpr int blocksPerTile = 12;
constexpr int blocks = tiles * blocksPerTile; // along each side of the world
// A tile is about 1,223 wide, which makes a block about 102 and puts rivers about 713 apart.
constexpr double blockWidth = worldWidth / blocks;
constexpr int blocksPerRiver = 7; // from one river to the next
constexpr double riverDistance = blockWidth * blocksPerRiver;
constexpr double riverReach = 13; // half its width
constexpr double mainReach = 5;

struct Spot {
    double X, Y;
    friend Spot operator+(Spot a, Spot b) { return {a.X + b.X, a.Y + b.Y}; }
    friend Spot operator-(Spot a, Spot b) { return {a.X - b.X, a.Y - b.Y}; }
    friend Spot operator*(Spot a, double b) { return {a.X * b, a.Y * b}; }
    double Length() const { return std::hypot(X, Y); }
};

// A number from 0 to 1 that belongs to a place.
double Chance(int x, int y, int what) {
    // Wraps x around the world, so that -1 becomes 393215 and the block east of the last one is
    // block 0. y goes in as it is.
    const auto wrapped = uint64_t((x % blocks + blocks) % blocks);
    uint64_t n = wrapped * 0x9E3779B97F4A7C15 ^ uint64_t(uint32_t(y)) * 0xC2B2AE3D27D4EB4F ^
                 uint64_t(uint32_t(what)) * 0x165667B19E3779F9;
    n = (n ^ n >> 31) * 0xBF58476D1CE4E5B9;
    n = (n ^ n >> 27) * 0x94D049BB133111EB;
    // The top 53 bits fit a double exactly, so the result can be 0 but never 1.
    return double((n ^ n >> 31) >> 11) / double(1ull << 53);
}

// Rivers run from west to east and wind on their way. Their waves fit the world, so it closes.
double RiverAt(int river, double x) {
    const double angle = x / worldWidth * 2 * std::numbers::pi;
    // 24000 and 71000 are whole numbers of waves around the world, so both ends meet. The bends
    // add up to at most 0.21 of riverDistance, which keeps a river between 0.29 and 0.71 of its
    // own band.
    const double bend = 0.16 * riverDistance * std::sin(angle * 24000 + 6 * Chance(0, river, 1)) +
                        0.05 * riverDistance * std::sin(angle * 71000 + 6 * Chance(0, river, 2));
    return (river + 0.5) * riverDistance + bend;
}

struct Bank {
    int River;
    double Reach;  // of the water, from the middle of the river straight north
    double Offset; // north of its middle
};

// Picks the river of the band that the spot lies in. Far from water another one may be closer, but
// the middle of a river stays over 200 from the edges of its band, so a spot near water gets the
// right one.
Bank NearestRiver(Spot spot) {
    const int river = int(std::floor(spot.Y / riverDistance));
    const double slope = (RiverAt(river, spot.X + 1) - RiverAt(river, spot.X - 1)) / 2;
    // Measured straight north, a slanting river is wider: at a slope of 0.75 the reach is 13 *
    // 1.25 = 16.25.
    return {river, riverReach * std::hypot(1, slope), spot.Y - RiverAt(river, spot.X)};
}

// How far beyond the water it is; below 0 in it.
double DistanceToWater(Spot spot) {
    const Bank bank = NearestRiver(spot);
    // Scales the northward gap to roughly the distance across the bank: with a reach of 16.25, an
    // offset of 26.25 leaves a gap of 10, which counts as 8.
    return (std::abs(bank.Offset) - bank.Reach) * riverReach / bank.Reach;
}

// Moves what is too close to the water along the bank.
Spot OutOfWater(Spot spot, double distance) {
    const Bank bank = NearestRiver(spot);
    // This is DistanceToWater solved for the offset, so a moved spot ends up at the given
    // distance. It keeps its X and its side of the river; one right in the middle goes north.
    const double least = bank.Reach * (1 + distance / riverReach);
    if (std::abs(bank.Offset) >= least) return spot;
    return {spot.X, spot.Y + std::copysign(least, bank.Offset) - bank.Offset};
}

// Shifts a corner of the grid by up to 0.22 blocks, about 22, each way. Streets and blocks both
// take their corners from here, which is what makes them meet.
Spot Crossing(int x, int y) {
    const Spot spot{(x + 0.44 * (Chance(x, y, 3) - 0.5)) * blockWidth,
                    (y + 0.44 * (Chance(x, y, 4) - 0.5)) * blockWidth};
    return OutOfWater(spot, 12);
}

struct Street {
    std::vector<Spot> Line;
    bool IsMain;
    bool IsBridge; // from one bank to the other
};

// The street from a crossing to the next one east or north of it.
Street StreetFrom(int x, int y, bool isNorthward) {
    const Spot from = Crossing(x, y), to = isNorthward ? Crossing(x, y + 1) : Crossing(x + 1, y);
    Street street{{}, (isNorthward ? x : y) % 4 == 0, false};
    const Bank here = NearestRiver(from), there = NearestRiver(to);
    street.IsBridge = here.River == there.River && (here.Offset > 0) != (there.Offset > 0);
    const double chance = Chance(x, y, isNorthward ? 5 : 6);
    // Only northward streets cross a river: main ones each time, others in about 60 of 100 cases.
    // On land about 12 in 100 side streets are left out. An empty Line stands for no street.
    if (street.IsBridge ? !isNorthward || (chance > 0.6 && !street.IsMain) : chance < 0.12 && !street.IsMain)
        return street; // there is none
    constexpr int steps = 8;
    for (int i = 0; i <= steps; ++i) {
        const Spot spot = from + (to - from) * (double(i) / steps);
        // Bends the street along the bank. Crossings already keep a distance of 12, so the ends
        // stay put and still meet the other streets.
        street.Line.push_back(street.IsBridge ? spot : OutOfWater(spot, 9));
    }
    return street;
}

enum class BlockKind { Houses, Park, Square, Meadow };

BlockKind KindOfBlock(int x, int y) {
    const double chance = Chance(x, y, 7);
    return chance < 0.13   ? BlockKind::Park
           : chance < 0.18 ? BlockKind::Square
           : chance < 0.3  ? BlockKind::Meadow
                           : BlockKind::Houses;
}

class TileDrawer {
public:
    TileDrawer(int column, int row) : _west(column * tileWidth), _north(worldWidth - row * tileWidth) {
        // Rows count from the north and blocks from the south: the last row, 32767, starts at
        // block 0.
        const int firstX = column * blocksPerTile, firstY = blocks - (row + 1) * blocksPerTile;
        // Shapes reach over the edges of their blocks.
        for (int y = firstY - 1; y <= firstY + blocksPerTile; ++y)
            for (int x = firstX - 1; x <= firstX + blocksPerTile; ++x) DrawBlock(x, y);
        for (int river = int((_north - tileWidth) / riverDistance) - 1; river <= _north / riverDistance + 1;
             ++river)
            DrawRiver(river);
    }

    std::string Finish() const { return _writer.Finish(); }

private:
    VectorTileWriter::Point OnTile(Spot spot) const {
        constexpr double cell = tileWidth / VectorTileWriter::Extent;
        return {int(std::lround((spot.X - _west) / cell)), int(std::lround((_north - spot.Y) / cell))};
    }

    void Draw(const char* layer, Kind kind, const std::vector<Spot>& spots,
              const VectorTileWriter::Tags& tags) {
        std::vector<VectorTileWriter::Point> points;
        int low[2] = {INT32_MAX, INT32_MAX}, high[2] = {INT32_MIN, INT32_MIN};
        for (const Spot& spot : spots) {
            const auto point = OnTile(spot);
            if (!points.empty() && points.back() == point) continue;
            points.push_back(point);
            low[0] = std::min(low[0], point.first);
            low[1] = std::min(low[1], point.second);
            high[0] = std::max(high[0], point.first);
            high[1] = std::max(high[1], point.second);
        }
        constexpr int extent = VectorTileWriter::Extent;
        // Shapes that touch the tile are kept whole, points outside included. An empty list is
        // dropped here too, as high stays at INT32_MIN, so Steps can rely on a first point.
        if (high[0] < 0 || high[1] < 0 || low[0] >= extent || low[1] >= extent) return;
        _writer.Add(layer, kind, points, tags);
    }
    bool IsOnTile(Spot spot) const {
        const auto [x, y] = OnTile(spot);
        // Cell 4096 is left to the next tile, where it is cell 0, so that a lamp or tree on the
        // edge does not appear in both.
        return x >= 0 && y >= 0 && x < VectorTileWriter::Extent && y < VectorTileWriter::Extent;
    }

    void DrawRiver(int river) {
        constexpr double step = 10;
        std::vector<Spot> north, south;
        for (double x = _west - step; x <= _west + tileWidth + step; x += step) {
            const double middle = RiverAt(river, x);
            const double reach = NearestRiver({x, middle}).Reach;
            north.push_back({x, middle + reach});
            south.push_back({x, middle - reach});
        }
        // East along the north bank and back west along the south bank makes a single ring.
        north.insert(north.end(), south.rbegin(), south.rend());
        Draw("water", Kind::Polygon, north, {{"class", "river"}});
        DrawWaves(river);
    }

    void DrawWaves(int river) {
        constexpr double apart = 8;
        // Waves are counted from the west edge of the world, so their places do not depend on the
        // tile: with _west at about 1,223, i starts at 153 and x at 1,224.
        for (int i = int(_west / apart) + 1; i * apart < _west + tileWidth; ++i) {
            // Less than 7 long and 8 apart, waves of a river never overlap. They lie at most 9.75
            // aside, well within the water's 13.
            const double x = i * apart, length = 3 + 4 * Chance(i, river, 7);
            const double aside = (Chance(i, river, 8) - 0.5) * 1.5 * riverReach;
            Draw("waterway", Kind::Line,
                 {{x, RiverAt(river, x) + aside}, {x + length, RiverAt(river, x + length) + aside}},
                 {{"class", "wave"}});
        }
    }

    void DrawStreet(const Street& street) {
        if (street.Line.size() < 2) return;
        const char* kind = street.IsMain ? "tertiary" : "street";
        if (!street.IsBridge) {
            PutLamps(street);
            return Draw("road", Kind::Line, street.Line, {{"class", kind}});
        }
        const Spot from = street.Line.front(), way = street.Line.back() - from;
        double first = 1, last = 0; // of the bridge
        // Walks along in steps of about 1 and widens the range from first to last to what is less
        // than 4 from the water. The range starts out reversed, so the first hit sets both ends.
        for (double share = 0; share <= 1; share += 1 / way.Length())
            if (DistanceToWater(from + way * share) < 4) {
                first = std::min(first, share);
                last = std::max(last, share);
            }
        Draw("road", Kind::Line, {from, from + way * first}, {{"class", kind}});
        Draw("road", Kind::Line, {from + way * first, from + way * last},
             {{"class", kind}, {"structure", "bridge"}});
        Draw("road", Kind::Line, {from + way * last, street.Line.back()}, {{"class", kind}});
    }

    // On both sides in turn.
    void PutLamps(const Street& street) {
        double side = street.IsMain ? 7.5 : 6;
        // A street of nine points gets lamps at points 1, 4 and 7, about 38 apart. The line
        // between a point's two neighbours serves as the street's direction there.
        for (size_t i = 1; i + 1 < street.Line.size(); i += 3, side = -side) {
            const Spot way = street.Line[i + 1] - street.Line[i - 1];
            const Spot lamp = street.Line[i] + Spot{-way.Y, way.X} * (side / way.Length());
            if (IsOnTile(lamp)) Draw("lamp", Kind::Point, {lamp}, {});
        }
    }

    void DrawBlock(int x, int y) {
        // The streets to the north and east are left to the blocks on those sides, or they would
        // be drawn twice.
        const Street south = StreetFrom(x, y, false), west = StreetFrom(x, y, true);
        DrawStreet(south);
        DrawStreet(west);
        // Counter-clockwise from the south-west; Inside and DrawHouses depend on this order.
        const Spot corners[4] = {Crossing(x, y), Crossing(x + 1, y), Crossing(x + 1, y + 1),
                                 Crossing(x, y + 1)};
        for (int i = 0; i < 4; ++i) {
            const Bank a = NearestRiver(corners[i]), b = NearestRiver(corners[(i + 1) % 4]);
            if (a.River == b.River && (a.Offset > 0) != (b.Offset > 0)) {
                DrawHouses(x, y, corners); // the river runs through it
                return PlantTrees(x, y, corners, 12);
            }
        }
        switch (KindOfBlock(x, y)) {
        case BlockKind::Park:
            DrawGround(corners, 7, "park");
            return PlantTrees(x, y, corners, 34);
        case BlockKind::Square:
            DrawGround(corners, 7, "pedestrian");
            return DrawHall(x, y, corners);
        case BlockKind::Meadow:
            DrawGround(corners, 7, "grass");
            return PlantTrees(x, y, corners, 9);
        case BlockKind::Houses:
            DrawHouses(x, y, corners);
            return PlantTrees(x, y, corners, 10);
        }
    }

    static Spot Middle(const Spot (&corners)[4]) {
        return (corners[0] + corners[1] + corners[2] + corners[3]) * 0.25;
    }

    // How far a spot lies inside the block.
    static double Inside(const Spot (&corners)[4], Spot spot) {
        double least = INFINITY;
        for (int i = 0; i < 4; ++i) {
            const Spot edge = corners[(i + 1) % 4] - corners[i], way = spot - corners[i];
            // The cross product is positive to the left of an edge, which is inward for
            // counter-clockwise corners. The smallest distance counts, and it falls below 0
            // outside.
            least = std::min(least, (edge.X * way.Y - edge.Y * way.X) / edge.Length());
        }
        return least;
    }

    void DrawGround(const Spot (&corners)[4], double margin, const char* kind) {
        const Spot middle = Middle(corners);
        std::vector<Spot> outline;
        for (int i = 0; i < 4; ++i) {
            const Spot& corner = corners[i];
            // Its corners are cut off.
            for (const Spot& next : {corners[(i + 3) % 4], corners[(i + 1) % 4]}) {
                // Each corner yields two points, 9 along either edge, which then move towards the
                // middle by 9.1 for a margin of 7.
                const Spot cut = corner + (next - corner) * (9 / (next - corner).Length());
                const Spot inward = middle - cut;
                outline.push_back(cut + inward * (margin * 1.3 / inward.Length()));
            }
        }
        Draw("landuse", Kind::Polygon, outline, {{"class", kind}});
    }

    // A rectangle, if it fits between the streets, the water and what stands there already.
    bool DrawBuilding(const Spot (&corners)[4], Spot middle, Spot along, double length, double depth,
                      double height) {
        const Spot across{-along.Y, along.X};
        std::vector<Spot> outline;
        for (const auto& [a, b] : {std::pair(-1, -1), {1, -1}, {1, 1}, {-1, 1}}) {
            outline.push_back(middle + along * (a * length / 2) + across * (b * depth / 2));
            if (Inside(corners, outline.back()) < mainReach + 1.5 || DistanceToWater(outline.back()) < 15)
                return false;
        }
        const double reach = std::hypot(length, depth) / 2;
        for (const auto& [spot, taken] : _taken)
            if ((spot - middle).Length() < (taken + reach) * 0.9) return false;
        // Recorded even if Draw then drops it as off the tile; otherwise tiles that share a block
        // would choose different houses.
        _taken.emplace_back(middle, reach);
        Draw("building", Kind::Polygon, outline, {{"height", std::to_string(int(std::lround(height)))}});
        return true;
    }

    void DrawHouses(int x, int y, const Spot (&corners)[4]) {
        _taken.clear();
        // In the order of the sides, south, east, north and west, so that streets[side] runs along
        // the edge from corners[side].
        const Street streets[4] = {StreetFrom(x, y, false), StreetFrom(x + 1, y, true),
                                   StreetFrom(x, y + 1, false), StreetFrom(x, y, true)};
        for (int side = 0; side < 4; ++side) {
            const Spot from = corners[side], way = corners[(side + 1) % 4] - from;
            const Spot along = way * (1 / way.Length()), inward{-along.Y, along.X};
            double at = 13;
            for (int i = 0; at < way.Length() - 12; ++i) {
                // Gives each house its own range of numbers: the second house of side 2 has seed
                // 96 and uses 104 to 109.
                const int seed = 16 * (4 * i + side);
                const double length = 9 + 3.5 * Chance(x, y, seed + 8), // its door is on a long side
                    depth = 7 + 1.7 * Chance(x, y, seed + 9);
                const Spot street = from + along * (at + length / 2),
                           door = street + inward * (8.5 + 2 * Chance(x, y, seed + 10));
                // Moves on before the house is tried, so a lot that stays empty leaves a gap and
                // does not shift the houses after it.
                at += length + 3.5 + 4 * Chance(x, y, seed + 11);
                // About one lot in ten stays empty by chance. The path comes last, as it needs
                // both a house that was placed and a street to lead to.
                if (Chance(x, y, seed + 12) < 0.9 &&
                    DrawBuilding(corners, door + inward * (depth / 2), along, length, depth,
                                 4 + 2 * Chance(x, y, seed + 13)) &&
                    !streets[side].Line.empty())
                    Draw("road", Kind::Line, {door, street}, {{"class", "path"}});
            }
        }
    }

    void DrawHall(int x, int y, const Spot (&corners)[4]) {
        _taken.clear();
        const Spot way = corners[1] - corners[0];
        DrawBuilding(corners, Middle(corners), way * (1 / way.Length()), 22, 14, 8);
        PlantTrees(x, y, corners, 8);
    }

    // And more flowers.
    void PlantTrees(int x, int y, const Spot (&corners)[4], int trees) {
        // The first tries are for trees and the other trees + 12 for flowers: 34 makes 80 tries,
        // 46 of them for flowers. A spot that fails is not replaced.
        for (int i = 0; i < 2 * trees + 12; ++i) {
            const double a = Chance(x, y, 1000 + 2 * i), b = Chance(x, y, 1001 + 2 * i);
            const Spot tree = (corners[0] * (1 - a) + corners[1] * a) * (1 - b) +
                              (corners[3] * (1 - a) + corners[2] * a) * b;
            if (Inside(corners, tree) < 9 || DistanceToWater(tree) < 4 || !IsOnTile(tree)) continue;
            if (std::any_of(_taken.begin(), _taken.end(), [&](const auto& building) {
                    return (building.first - tree).Length() < building.second + 2;
                }))
                continue;
            Draw(i < trees ? "tree" : "flowers", Kind::Point, {tree}, {});
        }
        // Parks and meadows do not clear the list before planting, so buildings left in it would
        // keep their trees away.
        _taken.clear();
    }

    const double _west, _north;
    VectorTileWriter _writer;
    std::vector<std::pair<Spot, double>> _taken; // the buildings of the block, and how far they reach
};

} // namespace

std::string DrawTownTile(int column, int row) { return TileDrawer(column, row).Finish(); }

} // namespace LocalServer
