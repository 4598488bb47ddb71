#pragma once

#include "core/DateTime.h"

#include <string>

namespace Palvo {

namespace TimeSpanExtensions {
// Such as "2h 15m"; parts that are 0 are left out, seconds too from a day on.
std::string ToFriendlyString(TimeSpan timeSpan);
} // namespace TimeSpanExtensions

namespace DateTimeExtensions {
// The time that is left, the second that runs included.
std::string ToCountdownText(DateTime dateTime);
// Whether the time of day lies between the two, both included. The end may lie behind midnight.
bool IsBetween(DateTime dateTime, TimeSpan start, TimeSpan end);
} // namespace DateTimeExtensions

} // namespace Palvo
