#pragma once

#include <string>
#include <string_view>

namespace Palvo {

// Reads the escapes of a text: \n \r \t \a \b \e \f \v, \xHH, \uHHHH, \ and up to three octal digits, \cX for
// a control character, and \ before any sign. Throws an Error for others.
std::string Unescape(std::string_view text);

} // namespace Palvo
