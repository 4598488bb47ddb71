#include "world/Settlement.h"

#include "world/Land.h"
#include "world/LandBuilder.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <cmath>
#include <limits>
#include <queue>

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;

// What belongs to a kind of building, on this share of the free cells beside it.
struct Yard {
    Type Owner;
    bool HasDoor;
    float Share;
    std::vector<const char*> Things;
};
const Yard yards[] = {
    {Type::House, true, 0.62f, {"FlowerBed", "Hedge", "Laundry", "FlowerBed", "Barrels"}},
    {Type::CenterTower, true, 0.62f, {"Hedge", "Hedge", "FlowerBed"}},
    {Type::LumberYard, true, 0.42f, {"LogPile", "LogPile", "Barrels"}},
    {Type::LumberMill, true, 0.42f, {"LogPile", "Tree", "Bush"}},
    {Type::StoneStorage, true, 0.42f, {"StonePile", "StonePile", "Barrels"}},
    {Type::StoneQuarry, true, 0.42f, {"StonePile", "Rock"}},
    {Type::Treasury, true, 0.42f, {"Barrels", "Hedge"}},
    {Type::Barrack, true, 0.42f, {"Spears", "Spears", "Barrels"}},
    {Type::TrainingGround, true, 0.42f, {"Spears", "Barrels", "Hedge"}},
    {Type::University, true, 0.42f, {"Hedge", "FlowerBed", "Tree"}},
    {Type::Lab, true, 0.42f, {"FlowerBed", "Barrels"}},
    {Type::BuilderHut, true, 0.42f, {"LogPile", "Barrels", "StonePile"}},
    {Type::EagleTemple, true, 0.42f, {"Hedge", "FlowerBed"}},
    {Type::Lair, true, 0.42f, {"Bush", "Rock", "Tree"}},
};
const Yard plainYard{Type::None, false, 0.22f, {"Barrels", "Bush", "Rock"}};

const Yard& YardOf(Type type) {
    const auto* found = std::ranges::find(yards, type, &Yard::Owner);
    return found == std::end(yards) ? plainYard : *found;
}

// The same for a cell whatever is built, from 0 to 1.
float Chance(GridPosition cell, uint32_t of) {
    uint32_t value = uint32_t(cell.X) * 73856093u ^ uint32_t(cell.Y) * 19349663u ^ of * 83492791u;
    value = (value ^ (value >> 13)) * 1274126177u;
    return float((value ^ (value >> 16)) & 0xffff) / 65536;
}

// Paths run on a net of half cells, so that they can lead to the middle of every door.
constexpr int Knots = 2 * Land::Cells + 1;
struct Knot {
    int X, Y;
    bool operator==(const Knot&) const = default;
    bool IsOnLand() const { return std::min(X, Y) >= 0 && std::max(X, Y) < Knots; }
    size_t Index() const { return size_t(X * Knots + Y); }
};
constexpr Knot steps[] = {
    {0, -1}, {-1, 0}, {0, 1}, {1, 0}}; // a door looks to the first one until it is turned

class Paths {
public:
    explicit Paths(const std::vector<Settlement::Lot>& lots) {
        for (const Settlement::Lot& lot : lots)
            for (int x = 0; x <= 2 * lot.Size; ++x)
                for (int y = 0; y <= 2 * lot.Size; ++y)
                    if (const Knot knot{2 * lot.Cell.X + x, 2 * lot.Cell.Y + y}; knot.IsOnLand())
                        _isBuilt.set(knot.Index());
        // The great hall's door is where all ways lead.
        std::vector<const Settlement::Lot*> homes;
        for (const Settlement::Lot& lot : lots)
            if (YardOf(lot.Type).HasDoor) homes.push_back(&lot);
        const auto hall = std::ranges::find(homes, Type::CenterTower, &Settlement::Lot::Type);
        if (hall == homes.end()) return;
        const GridPosition middle = (*hall)->Cell;
        std::ranges::stable_sort(homes, {}, [middle](const auto* lot) { return lot->Cell.Distance(middle); });
        for (const Settlement::Lot* lot : homes) Lead(DoorOf(*lot), size_t((lot->Rotation / 90 % 4 + 4) % 4));
        for (size_t side = 0; side < 4; ++side) {
            constexpr int half = Land::Cells;
            const Knot edge{half - half * steps[side].X, half - half * steps[side].Y};
            Lead(edge, side);
        }
    }

    const std::vector<std::vector<Knot>>& Ways() const { return _ways; }
    // Whether one leads over a cell or along its edge.
    bool Crosses(GridPosition cell) const {
        for (int x = 0; x <= 2; ++x)
            for (int y = 0; y <= 2; ++y)
                if (_isPath.test(Knot{2 * cell.X + x, 2 * cell.Y + y}.Index())) return true;
        return false;
    }

private:
    static Knot DoorOf(const Settlement::Lot& lot) {
        const Knot side = steps[size_t((lot.Rotation / 90 % 4 + 4) % 4)];
        return {2 * lot.Cell.X + lot.Size * (1 + side.X), 2 * lot.Cell.Y + lot.Size * (1 + side.Y)};
    }

    // To the nearest path, with as few turns as can be.
    void Lead(Knot from, size_t direction) {
        const Knot first{from.X + steps[direction].X, from.Y + steps[direction].Y};
        if (!first.IsOnLand() || _isBuilt.test(first.Index())) return;
        constexpr int step = 2, detour = 1, turn = 11;
        struct Stop {
            int Cost;
            Knot At;
            size_t Direction;
            bool operator<(const Stop& other) const { return Cost > other.Cost; }
        };
        constexpr int unknown = -1;
        std::vector<int> before(size_t(Knots * Knots * 4), unknown);
        const auto indexOf = [](const Knot& knot, size_t way) { return knot.Index() * 4 + way; };
        std::priority_queue<Stop> open;
        open.push({0, first, direction});
        before[indexOf(first, direction)] = int(direction);
        std::bitset<size_t(Knots * Knots * 4)> isDone;
        std::vector<int> cost(before.size(), std::numeric_limits<int>::max());
        while (!open.empty()) {
            const Stop stop = open.top();
            open.pop();
            if (isDone.test(indexOf(stop.At, stop.Direction))) continue;
            isDone.set(indexOf(stop.At, stop.Direction));
            if (_isPath.test(stop.At.Index()) || _ways.empty()) {
                std::vector<Knot> way{stop.At};
                for (size_t ahead = stop.Direction; way.back() != first;) {
                    const Knot& at = way.back();
                    const auto came = size_t(before[indexOf(at, ahead)]);
                    way.push_back({at.X - steps[ahead].X, at.Y - steps[ahead].Y});
                    ahead = came;
                }
                way.push_back(from);
                for (const Knot& knot : way) _isPath.set(knot.Index());
                _ways.push_back(std::move(way));
                return;
            }
            for (size_t next = 0; next < 4; ++next) {
                const Knot to{stop.At.X + steps[next].X, stop.At.Y + steps[next].Y};
                if (next == (stop.Direction + 2) % 4 || !to.IsOnLand() || _isBuilt.test(to.Index())) continue;
                const bool isBetweenCells =
                    (steps[next].X ? to.Y : to.X) % 2 == 0; // where tufts of grass stand
                const int sum =
                    stop.Cost + step + (isBetweenCells ? detour : 0) + (next == stop.Direction ? 0 : turn);
                int& best = cost[indexOf(to, next)];
                if (sum >= best) continue;
                best = sum;
                before[indexOf(to, next)] = int(stop.Direction);
                open.push({sum, to, next});
            }
        }
    }

    std::bitset<size_t(Knots*Knots)> _isBuilt, _isPath;
    std::vector<std::vector<Knot>> _ways;
};

using Point = LandBuilder::Point;

Point operator+(Point a, Point b) { return {a[0] + b[0], a[1] + b[1]}; }
Point operator-(Point a, Point b) { return {a[0] - b[0], a[1] - b[1]}; }
Point operator*(Point a, float factor) { return {a[0] * factor, a[1] * factor}; }
float LengthOf(Point a) { return std::hypot(a[0], a[1]); }

// The middle of a way, with round bends.
std::vector<Point> LineOf(const std::vector<Knot>& way) {
    std::vector<Point> corners;
    for (size_t i = 0; i < way.size(); ++i) {
        const bool isStraight = i > 0 && i + 1 < way.size() &&
                                way[i + 1].X - way[i].X == way[i].X - way[i - 1].X &&
                                way[i + 1].Y - way[i].Y == way[i].Y - way[i - 1].Y;
        constexpr float half = Land::Cells / 2.f;
        if (!isStraight) corners.push_back({float(way[i].X) / 2 - half, float(way[i].Y) / 2 - half});
    }
    std::vector<Point> line{corners.front()};
    for (size_t i = 1; i + 1 < corners.size(); ++i) {
        const Point in = corners[i] - corners[i - 1], out = corners[i + 1] - corners[i];
        const float radius = std::min({0.6f, LengthOf(in) / 2, LengthOf(out) / 2});
        const Point begin = corners[i] - in * (radius / LengthOf(in));
        const Point end = corners[i] + out * (radius / LengthOf(out));
        constexpr int pieces = 5;
        for (int piece = 0; piece <= pieces; ++piece) {
            const float angle = float(piece) / pieces * float(M_PI) / 2;
            line.push_back(begin + (corners[i] - begin) * std::sin(angle) +
                           (end - corners[i]) * (1 - std::cos(angle)));
        }
    }
    line.push_back(corners.back());
    return line;
}

void AddRibbon(LandBuilder& ground, const std::vector<Point>& line, float width, float height,
               const char* tint) {
    std::vector<Point> left, right;
    for (size_t i = 0; i < line.size(); ++i) {
        const Point ahead = line[std::min(i + 1, line.size() - 1)] - line[i ? i - 1 : 0];
        const Point side = Point{-ahead[1], ahead[0]} * (width / 2 / LengthOf(ahead));
        left.push_back(line[i] + side);
        right.push_back(line[i] - side);
    }
    for (size_t i = 0; i + 1 < line.size(); ++i)
        ground.AddPatch({right[i], left[i], left[i + 1], right[i + 1]}, height, tint);
}

void AddPaths(LandBuilder& ground, const Paths& paths) {
    for (const std::vector<Knot>& way : paths.Ways()) {
        if (way.size() < 2) continue;
        const std::vector<Point> line = LineOf(way);
        AddRibbon(ground, line, 0.62f, 0.012f, "kerb");
        AddRibbon(ground, line, 0.48f, 0.02f, "path");
        for (const Knot& knot : way) { // a few stones
            const GridPosition cell(knot.X, knot.Y);
            if (Chance(cell, 1) > 0.3f) continue;
            const float x = float(knot.X) / 2 - Land::Cells / 2.f + 0.24f * (Chance(cell, 2) - 0.5f);
            const float z = float(knot.Y) / 2 - Land::Cells / 2.f + 0.24f * (Chance(cell, 3) - 0.5f);
            constexpr float size = 0.05f;
            ground.AddPatch(
                {{x - size, z - size}, {x - size, z + size}, {x + size, z + size}, {x + size, z - size}},
                0.026f, "kerb");
        }
    }
}

} // namespace

Settlement Settlement::Build(IModels& models, BuildingSkinEnum skin, const std::vector<Lot>& lots) {
    constexpr float half = Land::Cells / 2.f;
    LandBuilder ground(models, skin);
    const Paths paths(lots);
    AddPaths(ground, paths);

    std::array<std::array<const Lot*, Land::Cells>, Land::Cells> owners{};
    const auto ownerOf = [&owners](GridPosition cell) -> const Lot* {
        const bool isOnLand = std::min(cell.X, cell.Y) >= 0 && std::max(cell.X, cell.Y) < Land::Cells;
        return isOnLand ? owners[size_t(cell.X)][size_t(cell.Y)] : nullptr;
    };
    for (const Lot& lot : lots)
        for (int32_t x = 0; x < lot.Size; ++x)
            for (int32_t y = 0; y < lot.Size; ++y)
                if (const GridPosition cell = lot.Cell + GridPosition(x, y);
                    std::min(cell.X, cell.Y) >= 0 && std::max(cell.X, cell.Y) < Land::Cells)
                    owners[size_t(cell.X)][size_t(cell.Y)] = &lot;
    Settlement built;
    for (int32_t x = 0; x < Land::Cells; ++x)
        for (int32_t y = 0; y < Land::Cells; ++y) {
            const GridPosition cell(x, y);
            if (ownerOf(cell)) continue;
            if (paths.Crosses(cell)) {
                built.Cells.insert(cell);
                continue;
            }
            for (size_t side = 0; side < 4; ++side) {
                const Lot* beside = ownerOf(cell + GridPosition(steps[side].X, steps[side].Y));
                if (!beside || beside->Type == Type::Wall) continue;
                const Yard& yard = YardOf(beside->Type);
                if (Chance(cell, 4) < yard.Share) {
                    const size_t thing = size_t(Chance(cell, 5) * float(yard.Things.size()));
                    ground.Add(yard.Things[thing], float(x) + 0.5f - half, float(y) + 0.5f - half, 1,
                               90 * float(side));
                    built.Cells.insert(cell);
                }
                break;
            }
        }
    built.Ground = ground.Whole();
    return built;
}

} // namespace Palvo
