/*
 * Writes versions as text and reads them back, checking each part as it is read.
 */
#include "core/Version.h"

#include <charconv>

namespace Palvo {

std::string Version::ToString() const {
    std::string text = std::to_string(Major) + '.' + std::to_string(Minor);
    if (Build >= 0) text += '.' + std::to_string(Build);
    // A Revision without a Build is left out, since it would read back as the Build.
    if (Build >= 0 && Revision >= 0) text += '.' + std::to_string(Revision);
    return text;
}

bool Version::TryParse(std::string_view text, Version& result) {
    int32_t parts[] = {-1, -1, -1, -1};
    const char* place = text.data();
    const char* const end = place + text.size();
    int count = 0;
    for (;; ++place) {
        if (count == 4) return false;
        const auto [next, error] = std::from_chars(place, end, parts[count]);
        // std::from_chars accepts a minus sign, so "1.-2" is refused by the second condition; "1."
        // fails the first, as no digit follows.
        if (error != std::errc() || parts[count] < 0) return false;
        ++count;
        place = next;
        if (place == end) break;
        if (*place != '.') return false;
    }
    if (count < 2) return false;
    result = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}

} // namespace Palvo
