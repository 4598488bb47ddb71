#include "foundation/DecimalExtensions.h"

#include "core/DeviceCulture.h"
#include "foundation/ScalarUnits.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>

namespace Palvo {
namespace {

double Whole(double value) { return std::trunc(value); }
Decimal Whole(Decimal value) { return value.Truncate(); }
double Rounded(double value, int digits) {
    const double power = std::pow(10, digits);
    return std::round(value * power) / power;
}
Decimal Rounded(Decimal value, int digits) { return value.RoundAwayFromZero(digits); }
double ToDouble(double value) { return value; }
double ToDouble(Decimal value) { return value.ToDouble(); }

std::string Plain(Decimal value) { return value.ToString(); }
std::string Plain(double value) {
    char text[32];
    return {text, std::to_chars(text, std::end(text), value, std::chars_format::general, 15).ptr};
}

std::string InDeviceCulture(std::string number) {
    const size_t point = number.find('.');
    if (point != number.npos) number.replace(point, 1, DeviceCulture::Current().DecimalSeparator);
    return number;
}

// Thousands begin behind 10,000, millions and billions one below, as all greater units do.
template <class Number> const ScalarUnit* UnitOf(Number value) {
    const auto begins = [&](const ScalarUnit& unit) {
        const Number first = Number(unit.Divisor) - Number(1);
        return unit.Divisor == 1'000           ? value > Number(10'000)
               : unit.Divisor <= 1'000'000'000 ? value > first
                                               : value >= first;
    };
    const auto found = std::find_if(std::rbegin(ScalarUnits), std::rend(ScalarUnits), begins);
    return found == std::rend(ScalarUnits) ? nullptr : &*found;
}

template <class Number> std::string RoundedScalar(Number value) {
    const ScalarUnit* unit = UnitOf(value);
    if (!unit) return InDeviceCulture(Plain(value));
    const Number quotient = value / Number(unit->Divisor);
    const Number whole = Whole(quotient);
    const Number fraction = quotient - whole;
    const int digits = DecimalsOfScalar(ToDouble(whole));
    Number shown = Rounded(fraction, digits);
    // A little more than a whole number never looks like one.
    const Number smallest = Number(1) / Number(digits == 3 ? 1000 : digits == 2 ? 100 : 10);
    if (shown == Number(0) && fraction != Number(0) && fraction < smallest) shown = smallest;
    return InDeviceCulture(Plain(whole + shown)) + unit->Suffix;
}

} // namespace

std::string DecimalExtensions::ToScalar(Decimal value) { return RoundedScalar(value); }

std::string DoubleExtensions::ToScalar(double value) { return RoundedScalar(value); }

std::string FloatExtensions::ToScalar(float value) {
    constexpr float largestDecimal = 79228162514264337593543950336.f;
    return std::abs(value) <= largestDecimal ? DecimalExtensions::ToScalar(Decimal(value))
                                             : DoubleExtensions::ToScalar(double(value));
}

} // namespace Palvo
