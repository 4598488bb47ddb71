#include "core/DateTime.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <stdexcept>

namespace Palvo {
namespace {

int64_t SaturatedSum(int64_t a, int64_t b) {
    int64_t sum;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return a < 0 ? INT64_MIN : INT64_MAX;
}

DateTime Clamped(int64_t ticks) {
    return DateTime(std::clamp(ticks, DateTime::MinValue().Ticks(), DateTime::MaxValue().Ticks()));
}

// Reads exactly `digits` decimal digits from the front of the text.
bool TakeNumber(std::string_view& text, size_t digits, int& result) {
    if (text.size() < digits) return false;
    const auto [end, error] = std::from_chars(text.data(), text.data() + digits, result);
    if (error != std::errc() || end != text.data() + digits || text[0] == '-') return false;
    text.remove_prefix(digits);
    return true;
}

bool Take(std::string_view& text, char c) {
    if (text.empty() || text[0] != c) return false;
    text.remove_prefix(1);
    return true;
}

int64_t TakeFraction(std::string_view& text) {
    int64_t ticks = 0;
    int64_t unit = TimeSpan::TicksPerSecond;
    while (!text.empty() && text[0] >= '0' && text[0] <= '9') {
        unit /= 10;
        ticks += (text[0] - '0') * unit;
        text.remove_prefix(1);
    }
    return ticks;
}

// Reads "Z", "+01:00", "+0100" or nothing.
bool TakeZone(std::string_view& text, int64_t& offset) {
    offset = 0;
    if (text.empty() || Take(text, 'Z') || Take(text, 'z')) return true;
    const bool west = text[0] == '-';
    if (!Take(text, '+') && !Take(text, '-')) return false;
    int hours = 0, minutes = 0;
    if (!TakeNumber(text, 2, hours)) return false;
    Take(text, ':');
    if (!text.empty() && !TakeNumber(text, 2, minutes)) return false;
    offset = (west ? -1 : 1) * (hours * TimeSpan::TicksPerHour + minutes * TimeSpan::TicksPerMinute);
    return true;
}

} // namespace

TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(SaturatedSum(a._ticks, b._ticks)); }

TimeSpan operator-(TimeSpan a, TimeSpan b) {
    int64_t difference;
    if (!__builtin_sub_overflow(a._ticks, b._ticks, &difference)) return TimeSpan(difference);
    return a._ticks < 0 ? TimeSpan::MinValue() : TimeSpan::MaxValue();
}

TimeSpan TimeSpan::From(double value, int64_t ticksPerUnit) {
    const double ticks = value * double(ticksPerUnit);
    if (std::isnan(ticks))
        throw std::invalid_argument("A time span cannot be made from what is not a number");
    if (ticks >= 9.2233720368547758e18) return MaxValue();
    if (ticks <= -9.2233720368547758e18) return MinValue();
    return TimeSpan(int64_t(ticks));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond) {
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                           std::chrono::day(unsigned(day))};
    if (!date.ok() || year < 1 || year > 9999 || hour < 0 || hour > 23 || minute < 0 || minute > 59 ||
        second < 0 || second > 59)
        throw std::out_of_range("No such date");
    const int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
    _ticks = UnixEpoch()._ticks + days * TimeSpan::TicksPerDay + hour * TimeSpan::TicksPerHour +
             minute * TimeSpan::TicksPerMinute + second * TimeSpan::TicksPerSecond +
             millisecond * TimeSpan::TicksPerMillisecond;
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
    int64_t ticks;
    if (__builtin_mul_overflow(seconds, TimeSpan::TicksPerSecond, &ticks))
        ticks = seconds < 0 ? INT64_MIN : INT64_MAX;
    return UnixEpoch() + TimeSpan(ticks);
}

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
    const int64_t remainder = milliseconds % 1000 * TimeSpan::TicksPerMillisecond;
    return FromUnixSeconds(milliseconds / 1000) + TimeSpan(remainder);
}

DateTime DateTime::SystemUtcNow() {
    using Tick = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(UnixEpoch()._ticks + std::chrono::duration_cast<Tick>(now).count());
}

bool DateTime::TryParse(std::string_view text, DateTime& result) {
    int year, month, day, hour = 0, minute = 0, second = 0;
    int64_t fraction = 0, offset = 0;
    if (!TakeNumber(text, 4, year) || !Take(text, '-') || !TakeNumber(text, 2, month) || !Take(text, '-') ||
        !TakeNumber(text, 2, day))
        return false;
    if (Take(text, 'T') || Take(text, ' ')) {
        if (!TakeNumber(text, 2, hour) || !Take(text, ':') || !TakeNumber(text, 2, minute)) return false;
        if (Take(text, ':') && !TakeNumber(text, 2, second)) return false;
        if (Take(text, '.')) fraction = TakeFraction(text);
        if (!TakeZone(text, offset)) return false;
    }
    if (!text.empty()) return false;
    try {
        result = DateTime(year, month, day, hour, minute, second) + TimeSpan(fraction - offset);
        return true;
    } catch (const std::out_of_range&) {
        return false;
    }
}

DateTime::Calendar DateTime::ToCalendar() const {
    const int64_t sinceEpoch = _ticks / TimeSpan::TicksPerDay - UnixEpoch()._ticks / TimeSpan::TicksPerDay;
    const std::chrono::sys_days days{std::chrono::days(sinceEpoch)};
    const std::chrono::year_month_day date(days);
    const TimeSpan time(_ticks % TimeSpan::TicksPerDay);
    return {int(date.year()),
            int(unsigned(date.month())),
            int(unsigned(date.day())),
            time.Hours(),
            time.Minutes(),
            time.Seconds(),
            time.Milliseconds(),
            int(std::chrono::weekday(days).c_encoding())};
}

int64_t DateTime::ToUnixSeconds() const { return (*this - UnixEpoch()).Ticks() / TimeSpan::TicksPerSecond; }

int64_t DateTime::ToUnixMilliseconds() const {
    return (*this - UnixEpoch()).Ticks() / TimeSpan::TicksPerMillisecond;
}

std::string DateTime::ToIsoString() const {
    const Calendar c = ToCalendar();
    char text[40];
    std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02d", c.Year, c.Month, c.Day, c.Hour,
                  c.Minute, c.Second);
    std::string result = text;
    if (const int64_t fraction = _ticks % TimeSpan::TicksPerSecond) {
        std::snprintf(text, sizeof text, ".%07d", int(fraction));
        result += text;
        result.erase(result.find_last_not_of('0') + 1);
    }
    return result + "Z";
}

DateTime operator+(DateTime date, TimeSpan span) { return Clamped(SaturatedSum(date._ticks, span.Ticks())); }

DateTime operator-(DateTime date, TimeSpan span) { return date + -span; }

} // namespace Palvo
