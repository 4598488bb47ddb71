/*
 * Cuts map features to a part of a tile and measures distances to them. CutOut moves features into
 * the part's own coordinates, keeps points and houses by where they lie, and cuts other lines and
 * areas at four edges in turn. Cut does one edge: AddPieces splits what crosses it, and Close
 * joins the pieces of areas again. ShareLongHouses uses the same cutting on a service's whole
 * tile, so that neighbours do not both draw a long house.
 */
#include "tiles/MapFeatures.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace Palvo {
namespace {

using Line = MapFeature::Line;

// How far lines and areas run over the edge, in widths of the map's tile: as far as half a wide street. No
// corner lies exactly there, since they lie on the cells of a grid.
constexpr float overlap = 68.3f / 4096;

// One of the four lines at which something is cut, so far from the middle.
struct Edge {
    float Vector2::*Across, Vector2::*Along;
    float Sign;
    float Distance = 0.5f + overlap;

    // Above 0 on the inner side, 0 on the edge and below 0 beyond it. With a distance of 0.5 and a
    // sign of -1, a point at -0.3 gives 0.5 - 0.3 = 0.2.
    float Inside(const Vector2& point) const { return Distance - Sign * point.*Across; }
    // The two points must lie on different sides, or the division has no meaning. The coordinate
    // across the edge is then set exactly, since the interpolation may miss it by rounding.
    Vector2 Crossing(const Vector2& from, const Vector2& to) const {
        const float share = Inside(from) / (Inside(from) - Inside(to));
        Vector2 crossing = from + (to - from) * share;
        crossing.*Across = Sign * Distance;
        return crossing;
    }
};
constexpr Edge edges[] = {{&Vector2::X, &Vector2::Y, 1},
                          {&Vector2::X, &Vector2::Y, -1},
                          {&Vector2::Y, &Vector2::X, 1},
                          {&Vector2::Y, &Vector2::X, -1}};

// What remains of a line on the inner side of an edge. That of a closed one begins and ends on the edge.
void AddPieces(std::vector<Line>& pieces, const Line& line, const Edge& edge, bool isClosed) {
    const size_t count = line.size();
    size_t first = 0;
    // Starts at a corner that is not inside, so that no piece is split where the list begins. Cut
    // sends no outline that lies wholly inside; with one, this would run past the end.
    if (isClosed)
        while (edge.Inside(line[first]) > 0) ++first;
    bool isInside = false;
    // A closed line takes one step more, back to its first corner, which ends a piece that is
    // still open.
    for (size_t i = 0; i < count + isClosed; ++i) {
        const Vector2& point = line[(first + i) % count];
        const bool wasInside = std::exchange(isInside, edge.Inside(point) > 0);
        if (isInside && !wasInside) pieces.emplace_back();
        if (i > 0 && isInside != wasInside)
            pieces.back().push_back(edge.Crossing(line[(first + i - 1) % count], point));
        if (isInside) pieces.back().push_back(point);
    }
}

// Closes the pieces of outlines along the edge at which they were cut. Between the first and the second place
// where outlines cross it lies land, between the second and the third there is none, and so on.
std::vector<Line> Close(const std::vector<Line>& pieces, const Edge& edge) {
    struct End {
        float At;
        size_t Piece;
        bool IsStart;
    };
    std::vector<End> ends;
    for (size_t i = 0; i < pieces.size(); ++i) {
        ends.push_back({pieces[i].front().*edge.Along, i, true});
        ends.push_back({pieces[i].back().*edge.Along, i, false});
    }
    // Sorted along the edge, crossings pair off as first with second, third with fourth. Take the
    // start of piece 0 at 0.1, the end of 1 at 0.2, the start of 1 at 0.3 and the end of 0 at 0.4:
    // then 1 leads to 0 and 0 to 1, which makes one outline of both.
    std::ranges::sort(ends, {}, &End::At);
    std::vector<size_t> next(pieces.size());
    bool isSound = true;
    for (size_t i = 0; i + 1 < ends.size(); i += 2) {
        const bool isForth = ends[i].IsStart;
        isSound = isSound && isForth != ends[i + 1].IsStart;
        if (isSound) next[ends[i + isForth].Piece] = ends[i + !isForth].Piece;
    }
    if (!isSound) std::iota(next.begin(), next.end(), 0); // outlines cross each other: each for itself
    std::vector<Line> closed;
    std::vector<bool> isDone(pieces.size());
    for (size_t i = 0; i < pieces.size(); ++i) {
        if (isDone[i]) continue;
        Line& outline = closed.emplace_back();
        // Each piece has one successor and is the successor of one, so the walk comes back to
        // where it began.
        for (size_t piece = i; !isDone[piece]; piece = next[piece]) {
            outline.insert(outline.end(), pieces[piece].begin(), pieces[piece].end());
            isDone[piece] = true;
        }
    }
    return closed;
}

// The inner side is a half plane, so corners alone decide: a line with all of them inside cannot
// leave it, and one with none inside cannot enter it. Cut outlines and holes are closed together,
// so a hole that reaches the edge becomes part of the outline around it.
std::vector<Line> Cut(std::vector<Line> lines, const Edge& edge, bool areClosed) {
    std::vector<Line> cut, whole;
    for (Line& line : lines) {
        const auto isInside = [&edge](const Vector2& point) { return edge.Inside(point) > 0; };
        if (std::ranges::all_of(line, isInside))
            whole.push_back(std::move(line));
        else if (std::ranges::any_of(line, isInside))
            AddPieces(cut, line, edge, areClosed);
    }
    if (areClosed && !cut.empty()) cut = Close(cut, edge);
    cut.insert(cut.end(), std::make_move_iterator(whole.begin()), std::make_move_iterator(whole.end()));
    return cut; // holes behind the outline that was cut
}

bool Includes(const Vector2& point) {
    // A point between two parts belongs to the one in the north or the east.
    return point.X >= -0.5f && point.X < 0.5f && point.Y >= -0.5f && point.Y < 0.5f;
}

} // namespace

// Without points Low stays at plus and High at minus infinity, so that IsNear finds nothing near
// and CutOut drops such a house.
FeatureBounds BoundsOf(const MapFeature& feature) {
    FeatureBounds bounds{{INFINITY, INFINITY}, {-INFINITY, -INFINITY}};
    for (const Line& line : feature.Lines)
        for (const Vector2& point : line) {
            bounds.Low = {std::min(bounds.Low.X, point.X), std::min(bounds.Low.Y, point.Y)};
            bounds.High = {std::max(bounds.High.X, point.X), std::max(bounds.High.Y, point.Y)};
        }
    return bounds;
}

float DistanceTo(const MapFeature& feature, const Vector2& point) {
    const bool isArea = feature.Form == MapFeature::Kind::Polygon;
    float least = INFINITY;
    bool isInside = false;
    for (const Line& line : feature.Lines)
        for (size_t i = 0; i < line.size(); ++i) {
            const Vector2 &from = line[i],
                          &to = line[isArea ? (i + 1) % line.size() : std::min(i + 1, line.size() - 1)];
            const Vector2 way = to - from, step = point - from;
            const float length = way.X * way.X + way.Y * way.Y;
            // The nearest place on this side, as a share of the way along it. The last point of an
            // open line is paired with itself and takes 0, which avoids a division by zero.
            const float share =
                length > 0 ? std::clamp((step.X * way.X + step.Y * way.Y) / length, 0.f, 1.f) : 0.f;
            const Vector2 rest = step - way * share;
            least = std::min(least, std::hypot(rest.X, rest.Y));
            // Counts the sides that a ray to the east crosses: an odd number means inside, and a
            // hole turns it back to outside. Comparing the heights first also keeps out level
            // sides, for which way.Y is 0.
            if (isArea && (from.Y > point.Y) != (to.Y > point.Y) && step.X < way.X * step.Y / way.Y)
                isInside = !isInside;
        }
    return isInside ? 0 : least;
}

bool IsNear(const MapFeature& house, const std::vector<Vector2>& places, float distance) {
    const FeatureBounds bounds = BoundsOf(house);
    return std::ranges::any_of(places, [&](const Vector2& place) {
        return place.X > bounds.Low.X - distance && place.X < bounds.High.X + distance &&
               place.Y > bounds.Low.Y - distance && place.Y < bounds.High.Y + distance &&
               DistanceTo(house, place) < distance;
    });
}

void ShareLongHouses(std::vector<MapFeature>& houses) {
    float farthest = 0.5f;
    for (const MapFeature& house : houses)
        for (const Vector2& point : house.Lines.at(0))
            farthest = std::max({farthest, std::abs(point.X), std::abs(point.Y)});
    const float reach = farthest - 0.5f;
    if (reach == 0) return;
    for (MapFeature& house : houses)
        for (Edge edge : edges) {
            if (edge.Sign > 0 || house.Lines.empty())
                continue; // the tile in the west or the south has the rest
            const Line& outline = house.Lines[0];
            // Just short of the outermost line, so that corners on it count as beyond despite
            // rounding. A side with both ends there is taken for a cut by the service.
            edge.Distance = farthest - 1e-5f;
            bool isCut = false;
            float depth = 0; // from where it was cut
            for (size_t i = 0; i < outline.size(); ++i) {
                const float inside = edge.Inside(outline[i]);
                isCut = isCut || (inside < 0 && edge.Inside(outline[(i + 1) % outline.size()]) < 0);
                depth = std::max(depth, inside);
            }
            // Both tiles know a strip of twice the reach around their common edge. With a reach of
            // 0.02, a house 0.03 deep stays whole, one 0.045 deep is left to the neighbour, and
            // one 0.1 deep is cut at 0.48 from the middle, where the neighbour's data end.
            if (!isCut || depth <= 2 * reach) continue;
            edge.Distance = 0.5f - reach;
            if (depth < 2.5f * reach)
                house.Lines.clear();
            else
                house.Lines = Cut(std::move(house.Lines), edge, true);
        }
    std::erase_if(houses, [](const MapFeature& house) { return house.Lines.empty(); });
}

bool IsBeyondTile(const Vector2& from, const Vector2& to) {
    return std::min(from.X, to.X) >= 0.5f || std::max(from.X, to.X) <= -0.5f ||
           std::min(from.Y, to.Y) >= 0.5f || std::max(from.Y, to.Y) <= -0.5f;
}

MapFeatures CutOut(const MapFeatures& tile, const WantedLayers& wanted, const TilePart& part) {
    const auto perSide = float(part.PerSide);
    // Rows count from the north but Y grows northward, hence the opposite signs. For column 0 and
    // row 0 of two per side the middle is (-0.25, 0.25), and the point (0, 0) of the tile moves to
    // the part's corner (0.5, -0.5).
    const Vector2 middle{(float(part.Column) + 0.5f) / perSide - 0.5f,
                         0.5f - (float(part.Row) + 0.5f) / perSide};
    MapFeatures cut;
    for (const auto& [name, features] : tile) {
        const WantedLayer* layer = wanted.Find(name);
        std::vector<MapFeature>& there = cut[name];
        for (const MapFeature& whole : features) {
            MapFeature feature{whole.Form, whole.Lines, {}};
            for (Line& line : feature.Lines)
                for (Vector2& point : line) point = (point - middle) * perSide;
            if (feature.Form == MapFeature::Kind::Point) {
                for (Line& line : feature.Lines)
                    std::erase_if(line, [](const Vector2& point) { return !Includes(point); });
                std::erase_if(feature.Lines, [](const Line& line) { return line.empty(); });
            } else if (layer && layer->HasHouses && feature.Form == MapFeature::Kind::Polygon) {
                if (!Includes(BoundsOf(feature).Middle())) continue;
            } else {
                for (const Edge& edge : edges)
                    feature.Lines =
                        Cut(std::move(feature.Lines), edge, feature.Form == MapFeature::Kind::Polygon);
            }
            if (feature.Lines.empty()) continue;
            feature.Tags = whole.Tags;
            there.push_back(std::move(feature));
        }
    }
    return cut;
}

} // namespace Palvo
