#include "core/Guid.h"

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

} // namespace Palvo
