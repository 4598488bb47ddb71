#pragma once

#include <string>

namespace Palvo {

// A new random identifier, such as 6f1c2a54-0d3b-4c1e-9a77-5b0e8f2d9c31.
std::string NewGuid();

} // namespace Palvo
