#pragma once

#include "core/Decimal.h"

#include <string>

// Fractional amounts as the player reads them: shortened to four digits and a letter, 12.38k, and rounded.
// The decimal separator is that of the device's language.
namespace Palvo {

namespace DecimalExtensions {
std::string ToScalar(Decimal value);
}
namespace DoubleExtensions {
std::string ToScalar(double value);
}
namespace FloatExtensions {
std::string ToScalar(float value);
}

} // namespace Palvo
