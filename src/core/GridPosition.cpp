#include "core/GridPosition.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace Palvo {
namespace {

bool ParseCoordinate(std::string_view text, int32_t& value) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    text.remove_suffix(text.size() - (text.find_last_not_of(blanks) + 1));
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size();
}

} // namespace

GridPosition GridPosition::Parse(std::string_view text) {
    const size_t comma = text.find(',');
    if (comma == text.npos || text.find(',', comma + 1) != text.npos)
        throw std::invalid_argument("must be formated as such: \"X,Y\"");
    GridPosition position;
    if (!ParseCoordinate(text.substr(0, comma), position.X))
        throw std::invalid_argument("Left side of comma not an int!");
    if (!ParseCoordinate(text.substr(comma + 1), position.Y))
        throw std::invalid_argument("Right side of comma not an int!");
    return position;
}

std::string GridPosition::ToString() const { return std::to_string(X) + ',' + std::to_string(Y); }

GridPosition GridPosition::MoveTowards(GridPosition current, GridPosition target, int32_t maxDistance) {
    do {
        const GridPosition way = target - current;
        const float length = way.Magnitude();
        if (length == 0) return target;
        current = current + GridPosition(int32_t(std::nearbyint(float(way.X) / length)),
                                         int32_t(std::nearbyint(float(way.Y) / length)));
    } while (--maxDistance > 0);
    return current;
}

} // namespace Palvo
