/*
 * Writes whole numbers as short amounts or ordinals. The signed overloads pass what they do not
 * handle themselves on to the unsigned 64-bit one, which picks the unit and has Truncated cut the
 * digits off in integer arithmetic. The uint32_t overload goes its own way through float for
 * amounts from 10,000 to below a billion.
 */
#include "foundation/IntExtensions.h"

#include "foundation/MathRoundUtil.h"
#include "foundation/ScalarUnits.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Palvo {
namespace {

// Joins the part before the point, the digits behind it and the unit. Zeros at the end say nothing.
std::string JoinScalar(uint64_t whole, std::string decimals, const char* suffix) {
    // For nothing but zeros find_last_not_of gives npos, and npos + 1 wraps to 0, so all digits go
    // and the point with them: 12,000 becomes 12k.
    decimals.erase(decimals.find_last_not_of('0') + 1);
    return std::to_string(whole) + (decimals.empty() ? "" : ".") + decimals + suffix;
}

// Long division, digit by digit: 12,345 in thousands gives whole 12, hence two decimals; the rest
// 345 yields 3, then 4, and the last 5 is dropped: 12.34k.
std::string Truncated(uint64_t value, const ScalarUnit& unit) {
    const uint64_t whole = value / unit.Divisor;
    const int digits = DecimalsOfScalar(double(whole));
    uint64_t rest = value % unit.Divisor;
    std::string decimals;
    for (int i = 0; i < digits; ++i) {
        // Ten times the rest of a quintillion still fits.
        rest *= 10;
        decimals += char('0' + rest / unit.Divisor);
        rest %= unit.Divisor;
    }
    return JoinScalar(whole, decimals, unit.Suffix);
}

// 11 to 13 take "th" despite their last digit, so 113 arrives as 13 and gives "th". Negative
// numbers have a negative remainder and end in "th" too.
std::string OrdinalSuffix(int64_t lastTwoDigits) {
    const bool isTeen = lastTwoDigits >= 11 && lastTwoDigits <= 13;
    const int64_t last = isTeen ? 0 : lastTwoDigits % 10;
    return last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th";
}

} // namespace

// Only this type shortens from 1,000 on: 1,234 is 1.234k here but 1234 in the others.
std::string IntExtensions::ToScalar(int32_t value) {
    return value >= 1'000 && value < 10'000 ? Truncated(uint64_t(value), ScalarUnits[0])
                                            : LongExtensions::ToScalar(value);
}

// Negative amounts are written out in full, never shortened.
std::string LongExtensions::ToScalar(int64_t value) {
    return value < 0 ? std::to_string(value) : ULongExtensions::ToScalar(uint64_t(value));
}

std::string ULongExtensions::ToScalar(uint64_t value) {
    // Also guarantees that the search below finds a unit, since thousands fit whatever is left.
    if (value < 10'000) return std::to_string(value);
    // From a trillion on the next unit begins one earlier: 0.999t.
    const auto begins = [&](const ScalarUnit& unit) {
        return value >= unit.Divisor - (unit.Divisor >= 1'000'000'000'000);
    };
    // Searched from the largest unit down, so the first that fits is the right one.
    return Truncated(value, *std::find_if(std::rbegin(ScalarUnits), std::rend(ScalarUnits), begins));
}

// Counts in single precision, which shows 999,999,999 as 1000m.
std::string UIntExtensions::ToScalar(uint32_t value) {
    if (value < 10'000 || value >= 1'000'000'000) return ULongExtensions::ToScalar(value);
    const ScalarUnit& unit = ScalarUnits[value >= 1'000'000];
    const double quotient = double(float(value) / float(unit.Divisor));
    const double shown = MathRoundUtil::RoundToZero(quotient, DecimalsOfScalar(quotient));
    char text[32];
    // to_chars writes the shortest text that reads back as the same number, so there are no zeros
    // to strip: 12,500 gives 12.5k.
    const std::string number(text, std::to_chars(text, std::end(text), shown).ptr);
    return number + unit.Suffix;
}

std::string IntExtensions::ToOrdinal(int64_t value) {
    return std::to_string(value) + OrdinalSuffix(value % 100);
}

std::string ULongExtensions::ToOrdinal(uint64_t value) {
    return std::to_string(value) + OrdinalSuffix(int64_t(value % 100));
}

float IntExtensions::TileAmountToDistance(int32_t tiles, bool isMetric) {
    return float(tiles) * (isMetric ? 0.37f : 0.14f);
}

} // namespace Palvo
