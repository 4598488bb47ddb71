/*
 * Keeps a grid of squares over a tile and its margin, each with a set of bits for what lies there.
 * Areas are filled row by row between the places where their outlines cross the middle of the row,
 * and strips along lines are turned into rectangles and filled the same way. Marks only add bits,
 * so their order matters only once the steps shared by all of them run short.
 */
#include "modules/map/ground/GroundCells.h"

#include "modules/map/ground/Painter.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

constexpr float margin = 12;

// A tile 100 wide gives a half of 62 and 124 squares to a side. The members have to stay declared
// in this order, since each is worked out from those before it.
GroundCells::GroundCells(float tileWidth)
    : _half(tileWidth / 2 + margin), _side(int(std::ceil(2 * _half))), _uses(size_t(_side) * size_t(_side)) {}

// At the far edge this can be one past the last square, so whoever uses it has to stop before
// that.
int GroundCells::Index(float at) const { return int(std::floor(std::clamp(at, -_half, _half) + _half)); }

void GroundCells::Mark(const std::vector<MapFeature::Line>& outlines, Use use) {
    size_t corners = 0;
    // Without corners the lowest row stays above the highest, and nothing is marked.
    float low = _half, high = -_half;
    for (const MapFeature::Line& outline : outlines)
        for (const Vector2& corner : outline) {
            ++corners;
            low = std::min(low, corner.Y);
            high = std::max(high, corner.Y);
        }
    std::vector<float> crossings;
    for (int row = Index(low); row <= std::min(Index(high), _side - 1); ++row) {
        const float y = float(row) + 0.5f - _half;
        crossings.clear();
        for (const MapFeature::Line& outline : outlines)
            for (size_t i = 0; i < outline.size(); ++i) {
                const Vector2 &from = outline[i], &to = outline[(i + 1) % outline.size()];
                // A corner right on the row belongs to one side of it only, so a closed outline is
                // crossed an even number of times. Level sides drop out, which also avoids
                // dividing by 0.
                if ((from.Y > y) != (to.Y > y))
                    crossings.push_back(from.X + (to.X - from.X) * (y - from.Y) / (to.Y - from.Y));
            }
        std::ranges::sort(crossings);
        size_t steps = corners + 1;
        for (size_t i = 0; i + 1 < crossings.size(); i += 2) {
            // A square counts if its middle is inside. Crossings 0.8 and 3.2 from the left edge of
            // the grid mark columns 1 and 2.
            const int first = Index(crossings[i] + 0.5f),
                      end = std::min(Index(crossings[i + 1] + 0.5f), _side);
            for (int column = first; column < end; ++column)
                _uses[size_t(row) * size_t(_side) + size_t(column)] |= use;
            steps += size_t(std::max(end - first, 0));
        }
        // The row just filled stays, the rows after it are left out.
        if (steps > _left) return;
        _left -= steps;
    }
}

void GroundCells::Mark(const Vector2& from, const Vector2& to, float reach, Use use) {
    const Vector2 way = to - from;
    const float length = Length(way);
    // A reach of 4 makes a strip 8 wide that goes 2 beyond each end. A line without length becomes
    // a rectangle around its point.
    const Vector2 along = length > 0 ? way * (reach / length) : Vector2{reach, 0};
    const Vector2 aside{-along.Y, along.X};
    // Beyond both ends, too, so that no gap is left where a street bends.
    const Vector2 start = from - along * 0.5f, end = to + along * 0.5f;
    Mark({{start - aside, start + aside, end + aside, end - aside}}, use);
}

uint8_t GroundCells::At(const Vector2& place) const {
    // The last unit before the edge counts as outside, which keeps Index within the grid.
    if (std::max(std::abs(place.X), std::abs(place.Y)) >= _half - 1) return Beyond;
    return _uses[size_t(Index(place.Y)) * size_t(_side) + size_t(Index(place.X))];
}

uint8_t GroundCells::Around(const Vector2& place, float reach) const {
    // This looks at a square and not a circle, and if it leaves the grid, Beyond is the whole
    // answer.
    if (std::max(std::abs(place.X), std::abs(place.Y)) + reach >= _half - 1) return Beyond;
    uint8_t uses = 0;
    for (int row = Index(place.Y - reach); row <= Index(place.Y + reach); ++row)
        for (int column = Index(place.X - reach); column <= Index(place.X + reach); ++column)
            uses |= _uses[size_t(row) * size_t(_side) + size_t(column)];
    return uses;
}

} // namespace Palvo
