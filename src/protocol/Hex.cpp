#include "protocol/Hex.h"

#include "core/Errors.h"

namespace Palvo {

std::string FromHex(std::string_view hex) {
    std::string bytes;
    int high = -1;
    for (const char c : hex) {
        if (c == ' ' || c == '\n' || c == '\r' || c == '\t') continue;
        const int digit = c >= '0' && c <= '9'   ? c - '0'
                          : c >= 'a' && c <= 'f' ? c - 'a' + 10
                          : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                                 : -1;
        if (digit < 0) throw Error(std::string("Not a hexadecimal digit: ") + c);
        if (high < 0) {
            high = digit;
        } else {
            bytes += char(high << 4 | digit);
            high = -1;
        }
    }
    if (high >= 0) throw Error("The last byte lacks a digit");
    return bytes;
}

std::string ToHex(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string hex;
    hex.reserve(2 * bytes.size());
    for (const char byte : bytes) {
        hex += digits[uint8_t(byte) >> 4];
        hex += digits[byte & 15];
    }
    return hex;
}

} // namespace Palvo
