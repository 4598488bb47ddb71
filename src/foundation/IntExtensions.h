#pragma once

#include <cstdint>
#include <string>

// Whole numbers as the player reads them. Amounts are shortened to four digits and a letter, 12.34k, and
// never rounded up. From where on depends on the type, so that each has its own namespace.
namespace Palvo {

namespace IntExtensions {
std::string ToScalar(int32_t value);
// 1st, 22nd, 113th
std::string ToOrdinal(int64_t value);
// The area of so many map tiles, in square kilometres or square miles.
float TileAmountToDistance(int32_t tiles, bool isMetric);
} // namespace IntExtensions

namespace UIntExtensions {
std::string ToScalar(uint32_t value);
using IntExtensions::ToOrdinal;
} // namespace UIntExtensions

namespace LongExtensions {
std::string ToScalar(int64_t value);
using IntExtensions::ToOrdinal;
} // namespace LongExtensions

namespace ULongExtensions {
std::string ToScalar(uint64_t value);
std::string ToOrdinal(uint64_t value);
} // namespace ULongExtensions

} // namespace Palvo
