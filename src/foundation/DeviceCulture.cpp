/*
 * Holds the one DeviceCulture of the process, made on first use with capitals for a to z only, so
 * bytes of other UTF-8 letters pass unchanged.
 */
#include "foundation/DeviceCulture.h"

#include <algorithm>

namespace Palvo {
namespace {

std::string ToEnglishCapitals(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(),
                   [](char c) { return c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c; });
    return text;
}

} // namespace

DeviceCulture& DeviceCulture::Current() {
    static DeviceCulture culture{.ToUpper = ToEnglishCapitals};
    return culture;
}

} // namespace Palvo
