/*
 * Reads pairs of numbers from text and compares, tests and capitalizes strings. Both readers of
 * places share ReadPair and differ in the number type and in the brackets they accept.
 */
#include "foundation/StringExtensions.h"

#include "core/DeviceCulture.h"
#include "core/Numbers.h"

#include <algorithm>
#include <cstdint>

namespace Palvo::StringExtensions {
namespace {

// Reads the first two of the numbers that commas part.
template <class T> Vector2 ReadPair(std::string_view text) {
    const size_t comma = text.find(',');
    if (comma == text.npos) return {};
    // What follows a second comma is ignored: "1,2,3" gives (1, 2).
    const std::string_view rest = text.substr(comma + 1);
    T first, second;
    if (!TryParseNumber(text.substr(0, comma), first) ||
        !TryParseNumber(rest.substr(0, rest.find(',')), second))
        return {};
    return {float(first), float(second)};
}

} // namespace

Vector2 LocationToVector2(std::string_view location) { return ReadPair<int32_t>(location); }

Vector2 LatLongToVector2(std::string_view latLong) {
    // Stripped from both ends only: "52.52, 13.40" remains, and the second number reaches
    // TryParseNumber with its leading space.
    constexpr std::string_view frame = "( )";
    const size_t start = latLong.find_first_not_of(frame);
    if (start == latLong.npos) return {};
    return ReadPair<float>(latLong.substr(start, latLong.find_last_not_of(frame) + 1 - start));
}

std::string FirstLetterToUpper(const std::string& word) {
    // A letter may take several bytes; all but the first are 10xxxxxx.
    size_t length = word.empty() ? 0 : 1;
    while (length < word.size() && (word[length] & 0xC0) == 0x80) ++length;
    // For an empty word length is 0, and both parts are empty.
    return DeviceCulture::Current().ToUpper(word.substr(0, length)) + word.substr(length);
}

bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n\f\v") == text.npos; }

// Folds A to Z only, whatever the device's language; other letters must match byte for byte, so
// "É" and "é" differ.
bool IsSameName(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

} // namespace Palvo::StringExtensions
