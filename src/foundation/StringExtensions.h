#pragma once

#include "core/Vector2.h"

#include <string>
#include <string_view>

namespace Palvo::StringExtensions {

// The place of a text such as "120,-45"; (0, 0) for anything that is none.
Vector2 LocationToVector2(std::string_view location);

// Latitude and longitude of a text such as "(52.52, 13.40)"; (0, 0) for anything that is none.
Vector2 LatLongToVector2(std::string_view latLong);

// Begins with a capital, by the rules of the device's language.
std::string FirstLetterToUpper(const std::string& word);

// Holds nothing but white space.
bool IsBlank(std::string_view text);

// Whether two names of players are one: the case of their letters does not matter.
bool IsSameName(std::string_view a, std::string_view b);

} // namespace Palvo::StringExtensions
