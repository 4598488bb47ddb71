/*
 * Cuts numbers off towards zero, after checking the count of digits.
 */
#include "foundation/MathRoundUtil.h"

#include <cmath>
#include <stdexcept>

namespace Palvo::MathRoundUtil {
namespace {

void DemandDigits(int digits) {
    if (digits < 0 || digits > 15) throw std::out_of_range("digits");
}

} // namespace

double RoundToZero(double x, int digits) {
    DemandDigits(digits);
    // Negated so that NaN, which fails every comparison, is returned here as well.
    if (!(std::abs(x) < 1e16)) return x; // has no digits behind the point
    double power = 1;
    while (digits-- > 0) power *= 10; // exact
    // 12.345 with two digits: 1234.5, cut to 1234, gives 12.34.
    return std::trunc(x * power) / power;
}

Decimal RoundToZero(Decimal x, int digits) {
    DemandDigits(digits);
    return x.Truncate(digits);
}

} // namespace Palvo::MathRoundUtil
