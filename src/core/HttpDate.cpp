#include "core/HttpDate.h"

#include <cstdio>
#include <cstring>

namespace Palvo {

std::optional<DateTime> ReadHttpDate(const std::string& text) {
    static constexpr char months[] = "JanFebMarAprMayJunJulAugSepOctNovDec";
    int day, year, hour, minute, second;
    char month[4], iso[64];
    if (std::sscanf(text.c_str(), "%*3s, %d %3s %d %d:%d:%d GMT", &day, month, &year, &hour, &minute,
                    &second) != 6)
        return {};
    const char* place = std::strstr(months, month);
    std::snprintf(iso, sizeof iso, "%04d-%02d-%02dT%02d:%02d:%02dZ", year,
                  place ? int(place - months) / 3 + 1 : 0, day, hour, minute, second);
    DateTime date;
    return DateTime::TryParse(iso, date) ? std::optional(date) : std::nullopt;
}

} // namespace Palvo
