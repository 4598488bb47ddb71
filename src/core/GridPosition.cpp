#include "core/GridPosition.h"

#include "core/Numbers.h"

#include <stdexcept>

namespace Palvo {

GridPosition GridPosition::Parse(std::string_view text) {
    const size_t comma = text.find(',');
    if (comma == text.npos || text.find(',', comma + 1) != text.npos)
        throw std::invalid_argument("must be formated as such: \"X,Y\"");
    GridPosition position;
    if (!TryParseNumber(text.substr(0, comma), position.X))
        throw std::invalid_argument("Left side of comma not an int!");
    if (!TryParseNumber(text.substr(comma + 1), position.Y))
        throw std::invalid_argument("Right side of comma not an int!");
    return position;
}

std::string GridPosition::ToString() const { return std::to_string(X) + ',' + std::to_string(Y); }

GridPosition GridPosition::MoveTowards(GridPosition current, GridPosition target, int32_t maxDistance) {
    do {
        const GridPosition way = target - current;
        const float length = way.Magnitude();
        if (!(length > 0)) return target; // nor has a way a length that is longer than any map
        current = current + GridPosition(int32_t(std::nearbyint(float(way.X) / length)),
                                         int32_t(std::nearbyint(float(way.Y) / length)));
    } while (--maxDistance > 0);
    return current;
}

} // namespace Palvo
