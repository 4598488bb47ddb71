#pragma once

#include "core/Decimal.h"

namespace Palvo::MathRoundUtil {

// Cuts a number off behind so many digits, at most 15.
double RoundToZero(double x, int digits);
Decimal RoundToZero(Decimal x, int digits);

} // namespace Palvo::MathRoundUtil
