#pragma once

#include <string>
#include <string_view>

namespace Palvo {

// With the alphabet of RFC 4648, padded, without line breaks. What is no such text throws an Error when read.
std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);

} // namespace Palvo
