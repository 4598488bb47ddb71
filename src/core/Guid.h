#pragma once

#include <string>
#include <string_view>

namespace Palvo {

// A new random identifier, such as 6f1c2a54-0d3b-4c1e-9a77-5b0e8f2d9c31.
std::string NewGuid();

// Reads an identifier, also one in brackets or without hyphens, in the form that NewGuid gives. Returns false
// and leaves the result alone if the text is none.
bool TryParseGuid(std::string_view text, std::string& result);

} // namespace Palvo
