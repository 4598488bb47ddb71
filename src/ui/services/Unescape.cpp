/*
 * Replaces the backslash escapes of a text with the characters they stand for, written as UTF-8. A
 * Reader eats its view from the front: Read copies plain stretches and leaves a backslash to
 * ReadEscape, which chooses by the sign after it. Next and Number take their signs from the same
 * view and throw when it runs short, so a caller gets the whole result or an Error.
 */
#include "ui/services/Unescape.h"

#include "core/Errors.h"

#include <cctype>
#include <charconv>
#include <cstdint>

namespace Palvo {
namespace {

void AppendUtf8(std::string& text, uint32_t point) {
    if (point < 0x80) {
        text += char(point);
        return;
    }
    const int tail = point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
    // The lead byte carries the length in its top bits, then come tail bytes of six bits each. For
    // E9, tail is 1: C0 | 3 gives C3, and the loop adds 80 | 29 = A9.
    text += char((0xff00 >> (tail + 1) & 0xff) | point >> 6 * tail);
    for (int i = tail - 1; i >= 0; --i) text += char(0x80 | (point >> 6 * i & 0x3f));
}

class Reader {
public:
    explicit Reader(std::string_view rest) : _rest(rest) {}

    std::string Read() {
        while (!_rest.empty()) {
            // Without a further backslash find returns npos, and min turns that into the rest of
            // the text.
            const size_t plain = std::min(_rest.find('\\'), _rest.size());
            _result += _rest.substr(0, plain);
            _rest.remove_prefix(plain);
            if (!_rest.empty()) ReadEscape();
        }
        // Moves the result out, so a Reader serves for one text.
        return std::move(_result);
    }

private:
    void ReadEscape() {
        _rest.remove_prefix(1);
        const char sign = Next();
        // A letter and its meaning share the same index, so both strings must keep the same order.
        constexpr std::string_view letters = "nrtabefv", meanings = "\n\r\t\a\b\x1b\f\v";
        // The order of the cases matters: letters and digits with a meaning are taken first, the
        // remaining ones and _ throw, and other signs stand for themselves. For \cA, 41 & 1f gives
        // 1, and \ca the same.
        if (const size_t i = letters.find(sign); i != letters.npos)
            _result += meanings[i];
        else if (sign == 'x')
            AppendUtf8(_result, Number(2, 16));
        else if (sign == 'u')
            AppendUtf8(_result, CodePoint());
        else if (sign == 'c')
            _result += char(std::toupper(uint8_t(Next())) & 0x1f);
        else if (sign >= '0' && sign <= '7')
            ReadOctal(uint32_t(sign - '0'));
        else if (std::isalnum(uint8_t(sign)) || sign == '_')
            throw Error(std::string("The text holds the unknown escape \\") + sign);
        else
            _result += sign;
    }

    void ReadOctal(uint32_t value) {
        for (int i = 0; i < 2 && !_rest.empty() && _rest[0] >= '0' && _rest[0] <= '7'; ++i)
            value = value * 8 + uint32_t(Next() - '0');
        // Three digits can exceed a byte: \777 is 511, of which 255 is kept.
        AppendUtf8(_result, value & 0xff);
    }

    // Points above FFFF are written as two halves.
    uint32_t CodePoint() {
        const uint32_t high = Number(4, 16);
        if (high < 0xd800 || high > 0xdfff) return high;
        if (high < 0xdc00 && _rest.starts_with("\\u")) {
            _rest.remove_prefix(2);
            const uint32_t low = Number(4, 16);
            if (low >= 0xdc00 && low <= 0xdfff) return 0x10000 + ((high - 0xd800) << 10) + (low - 0xdc00);
        }
        throw Error("The text holds half a character");
    }

    char Next() {
        if (_rest.empty()) throw Error("The text ends within an escape");
        const char next = _rest[0];
        _rest.remove_prefix(1);
        return next;
    }
    uint32_t Number(size_t digits, int base) {
        uint32_t number = 0;
        const std::string_view text = _rest.substr(0, digits);
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
        // from_chars stops at the first sign that is no digit, so 12g4 ends after two of four and
        // throws, as does a text cut short by its end.
        if (text.size() < digits || end != text.data() + digits)
            throw Error("The text holds an escape without its number");
        _rest.remove_prefix(digits);
        return number;
    }

    // Points into the caller's text, which must live as long as the Reader.
    std::string_view _rest;
    std::string _result;
};

} // namespace

std::string Unescape(std::string_view text) { return Reader(text).Read(); }

} // namespace Palvo
