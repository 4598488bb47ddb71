#include "foundation/IntExtensions.h"

namespace Palvo::IntExtensions {

std::string ToOrdinal(int64_t value) {
    const bool isTeen = value % 100 >= 11 && value % 100 <= 13;
    const int64_t last = isTeen ? 0 : value % 10;
    return std::to_string(value) + (last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th");
}

} // namespace Palvo::IntExtensions
