#include "core/Guid.h"

#include <cctype>
#include <cstdint>
#include <cstdio>
#include <random>

namespace Palvo {

std::string NewGuid() {
    static std::random_device random;
    const auto word = [] { return uint32_t(random()); };
    const uint32_t second = word(), third = word();
    char text[37];
    std::snprintf(text, sizeof(text), "%08x-%04x-4%03x-%04x-%04x%08x", word(), second >> 16, second & 0xfff,
                  0x8000 | (third >> 16 & 0x3fff), third & 0xffff, word());
    return text;
}

bool TryParseGuid(std::string_view text, std::string& result) {
    if (text.size() > 2 &&
        ((text.front() == '{' && text.back() == '}') || (text.front() == '(' && text.back() == ')')))
        text = text.substr(1, text.size() - 2);
    const bool hasHyphens = text.size() == 36;
    if (!hasHyphens && text.size() != 32) return false;
    std::string guid;
    for (const char c : text) {
        const bool isHyphenDue =
            guid.size() == 8 || guid.size() == 13 || guid.size() == 18 || guid.size() == 23;
        if (isHyphenDue) guid += '-';
        if (isHyphenDue && hasHyphens) {
            if (c != '-') return false;
        } else {
            if (!std::isxdigit(uint8_t(c))) return false;
            guid += char(std::tolower(c));
        }
    }
    result = guid;
    return true;
}

} // namespace Palvo
