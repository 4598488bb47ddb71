#pragma once

#include <string>

namespace Palvo {

// A new random identifier: 32 lower-case hexadecimal digits in groups of 8-4-4-4-12.
std::string NewGuid();

} // namespace Palvo
