/*
 * Turns time spans into short text and tests times of day. A countdown is the distance from
 * PalvoTime's clock, written by ToFriendlyString.
 */
#include "foundation/TimeExtensions.h"

#include "foundation/PalvoTime.h"

namespace Palvo {

std::string TimeSpanExtensions::ToFriendlyString(TimeSpan timeSpan) {
    if (timeSpan <= TimeSpan::Zero()) return "0s";
    const auto part = [](int count, const char* unit) {
        return count > 0 ? std::to_string(count) + unit : "";
    };
    const int days = timeSpan.Days();
    // A part that is left out leaves its spaces.
    const std::string text = part(days, "d") + ' ' + part(timeSpan.Hours(), "h") + ' ' +
                             part(timeSpan.Minutes(), "m") + ' ' +
                             part(days > 0 ? 0 : timeSpan.Seconds(), "s");
    // Trims the ends only. A span above zero but under a second has no part at all and gives an
    // empty text.
    const size_t start = text.find_first_not_of(' ');
    return start == text.npos ? "" : text.substr(start, text.find_last_not_of(' ') + 1 - start);
}

std::string DateTimeExtensions::ToCountdownText(DateTime dateTime) {
    constexpr TimeSpan second(TimeSpan::TicksPerSecond);
    // Parts are cut to whole seconds, so 4.3 seconds left would show 4s; one more makes it 5s. A
    // date too close to MaxValue stays as it is, since the sum would pass the greatest DateTime.
    if (dateTime <= DateTime::MaxValue() - second) dateTime += second;
    return TimeSpanExtensions::ToFriendlyString(dateTime - PalvoTime::UtcNow());
}

bool DateTimeExtensions::IsBetween(DateTime dateTime, TimeSpan start, TimeSpan end) {
    const TimeSpan time = dateTime - dateTime.Date();
    // From 22:00 to 06:00, 23:00 passes by the first test and 05:00 by the second. With start
    // equal to end, every time passes.
    return start < end ? start <= time && time <= end : start <= time || time <= end;
}

} // namespace Palvo
