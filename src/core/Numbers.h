#pragma once

#include <algorithm>
#include <charconv>
#include <sstream>
#include <string>
#include <string_view>
#include <type_traits>

namespace Palvo {

// Reads a whole text as a number in the form that machines write, whatever the player's language: blanks
// around it and a leading sign are allowed. Returns false and leaves the value alone if it is none.
template <class T> bool TryParseNumber(std::string_view text, T& value) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    text.remove_suffix(text.size() - (text.find_last_not_of(blanks) + 1));
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T result{};
    if constexpr (std::is_floating_point_v<T>) {
        // The standard library of phones has std::from_chars for whole numbers only.
        if (text.starts_with('+') || text.find_first_not_of("0123456789.-+eE") != text.npos) return false;
        std::istringstream stream{std::string(text)};
        if (!(stream >> result) || !stream.eof()) return false;
    } else {
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
        if (error != std::errc() || end != text.data() + text.size()) return false;
    }
    value = result;
    return true;
}

} // namespace Palvo
