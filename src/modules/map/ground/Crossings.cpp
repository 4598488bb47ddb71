/*
 * Counts the pairs of sides in a set of closed outlines that cross or touch. The outlines are cut
 * into sides with numbered corners, the sides are sorted by their left ends, and each is compared
 * only with later ones that begin before it ends on the right. Neighbours along an outline share a
 * corner and are left out.
 */
#include "modules/map/ground/Crossings.h"

#include <algorithm>
#include <cstdint>

namespace Palvo {
namespace {

// An outline of 5000 corners needs them at worst, and any in a real town far less.
constexpr size_t MostLooks = 12'500'000;

struct Side {
    Vector2 From, To;
    size_t Corner = 0, NextCorner = 0;
    float Low[2], High[2];

    Side(const Vector2& from, const Vector2& to, size_t corner, size_t nextCorner)
        : From(from), To(to), Corner(corner),
          NextCorner(nextCorner), Low{std::min(from.X, to.X), std::min(from.Y, to.Y)},
          High{std::max(from.X, to.X), std::max(from.Y, to.Y)} {}

    // On which side of this one a point lies.
    double Turn(const Vector2& point) const {
        return (double(To.X) - From.X) * (double(point.Y) - From.Y) -
               (double(To.Y) - From.Y) * (double(point.X) - From.X);
    }
    // A turn of 0 counts, so touching is meeting too. Overlap in X is not looked at here:
    // CountCrossings has made sure of it before it asks.
    bool Meets(const Side& other) const {
        return NextCorner != other.Corner && Corner != other.NextCorner && Low[1] <= other.High[1] &&
               other.Low[1] <= High[1] && Turn(other.From) * Turn(other.To) <= 0 &&
               other.Turn(From) * other.Turn(To) <= 0;
    }
};

} // namespace

size_t CountCrossings(const std::vector<MapFeature::Line>& outlines, size_t most) {
    std::vector<Side> sides;
    size_t corner = 0;
    for (const MapFeature::Line& outline : outlines) {
        const size_t first = corner;
        for (size_t i = 0; i < outline.size(); ++i) {
            const Vector2& next = outline[(i + 1) % outline.size()];
            // A repeated corner takes no number, so the sides before and after it still count as
            // neighbours.
            if (next == outline[i]) continue;
            sides.emplace_back(outline[i], next, corner, corner + 1);
            ++corner;
        }
        // A triangle gets the sides 0-1, 1-2 and 2-0. The check keeps an outline without sides
        // from changing the one before.
        if (corner > first) sides.back().NextCorner = first;
        ++corner;
    }
    std::sort(sides.begin(), sides.end(), [](const Side& a, const Side& b) { return a.Low[0] < b.Low[0]; });
    size_t crossings = 0, looks = 0;
    for (size_t i = 0; i < sides.size(); ++i)
        for (size_t j = i + 1; j < sides.size() && sides[j].Low[0] <= sides[i].High[0]; ++j) {
            // To the caller, giving up looks like one crossing too many.
            if (++looks > MostLooks) return most + 1;
            crossings += sides[i].Meets(sides[j]);
            if (crossings > most) return crossings;
        }
    return crossings;
}

} // namespace Palvo
