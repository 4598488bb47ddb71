#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace Palvo {

// Two to four numbers joined by points. A part that is not given is -1, which comes before 0.
struct Version {
    int32_t Major = 0;
    int32_t Minor = 0;
    int32_t Build = -1;
    int32_t Revision = -1;

    auto operator<=>(const Version&) const = default;
    std::string ToString() const;

    // Returns false and leaves the result alone if the text is no version.
    static bool TryParse(std::string_view text, Version& result);
};

} // namespace Palvo
