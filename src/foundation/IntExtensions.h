#pragma once

#include <cstdint>
#include <string>

namespace Palvo::IntExtensions {

// 1st, 2nd, 3rd, 4th, 11th, 22nd.
std::string ToOrdinal(int64_t value);

} // namespace Palvo::IntExtensions
