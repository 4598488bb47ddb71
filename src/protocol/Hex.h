#pragma once

#include <string>
#include <string_view>

namespace Palvo {

// "08 1F", or without the blanks. Throws an Error for anything else.
std::string FromHex(std::string_view hex);
std::string ToHex(std::string_view bytes);

} // namespace Palvo
