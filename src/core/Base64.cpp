#include "core/Base64.h"

#include "core/Errors.h"

#include <cstdint>

namespace Palvo {
namespace {
constexpr std::string_view Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string ToBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        const std::string_view group = bytes.substr(i, 3);
        uint32_t bits = 0;
        for (size_t j = 0; j < 3; ++j) bits = bits << 8 | (j < group.size() ? uint8_t(group[j]) : 0);
        for (size_t j = 0; j < 4; ++j) text += j <= group.size() ? Alphabet[bits >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

std::string FromBase64(std::string_view text) {
    const size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t bits = 0;
    for (size_t i = 0; i < text.size() - padding; ++i) {
        const size_t digit = Alphabet.find(text[i]);
        if (digit == Alphabet.npos) throw Error("The text is not Base64");
        bits = bits << 6 | uint32_t(digit);
        if (i % 4 != 0) bytes += char(bits >> (6 - 2 * (i % 4)));
    }
    if (text.size() % 4 != 0) throw Error("The text is not Base64");
    return bytes;
}

} // namespace Palvo
