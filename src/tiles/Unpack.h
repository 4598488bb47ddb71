#pragma once

#include <string>
#include <string_view>

namespace Palvo {

// Whether a body begins as those do that are packed with gzip.
inline bool IsPacked(std::string_view body) { return body.starts_with("\x1f\x8b"); }

// Unpacks such a body. Throws an Error if it is damaged, or would be longer than allowed.
std::string Unpack(std::string_view body, size_t most);

} // namespace Palvo
