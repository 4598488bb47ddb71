#pragma once

// Qt's moc reads <compare> only after <string>.
#include <string>

#include <compare>
#include <cstdint>
#include <string_view>

namespace Palvo {

// A length of time in ticks of 100 nanoseconds. Sums saturate at MinValue() and MaxValue().
class TimeSpan {
public:
    static constexpr int64_t TicksPerMillisecond = 10'000;
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : _ticks(ticks) {}

    static constexpr TimeSpan MinValue() { return TimeSpan(INT64_MIN); }
    static constexpr TimeSpan MaxValue() { return TimeSpan(INT64_MAX); }
    static constexpr TimeSpan Zero() { return TimeSpan(); }
    static TimeSpan FromSeconds(double seconds) { return From(seconds, TicksPerSecond); }
    static TimeSpan FromMilliseconds(double value) { return From(value, TicksPerMillisecond); }
    static TimeSpan FromMinutes(double minutes) { return From(minutes, TicksPerMinute); }
    static TimeSpan FromHours(double hours) { return From(hours, TicksPerHour); }
    static TimeSpan FromDays(double days) { return From(days, TicksPerDay); }

    constexpr int64_t Ticks() const { return _ticks; }

    // The parts of the span as a clock would show them, each with the sign of the whole.
    constexpr int Days() const { return int(_ticks / TicksPerDay); }
    constexpr int Hours() const { return int(_ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return int(_ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return int(_ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return int(_ticks / TicksPerMillisecond % 1000); }

    constexpr double TotalMilliseconds() const { return double(_ticks) / TicksPerMillisecond; }
    constexpr double TotalSeconds() const { return double(_ticks) / TicksPerSecond; }
    constexpr double TotalMinutes() const { return double(_ticks) / TicksPerMinute; }
    constexpr double TotalHours() const { return double(_ticks) / TicksPerHour; }
    constexpr double TotalDays() const { return double(_ticks) / TicksPerDay; }

    constexpr auto operator<=>(const TimeSpan&) const = default;
    TimeSpan operator-() const { return Zero() - *this; }
    friend TimeSpan operator+(TimeSpan a, TimeSpan b);
    friend TimeSpan operator-(TimeSpan a, TimeSpan b);
    TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }

private:
    static TimeSpan From(double value, int64_t ticksPerUnit);

    int64_t _ticks = 0;
};

// A point in time in UTC, in ticks of 100 nanoseconds since the start of the year 1.
// MinValue() means "never set" and MaxValue() "never"; sums saturate at both.
class DateTime {
public:
    struct Calendar {
        int Year, Month, Day, Hour, Minute, Second, Millisecond;
        int DayOfWeek; // Sunday is 0
    };

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks) : _ticks(ticks) {}
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

    static constexpr DateTime MinValue() { return DateTime(); }
    static constexpr DateTime MaxValue() { return DateTime(3'155'378'975'999'999'999); }
    static constexpr DateTime UnixEpoch() { return DateTime(621'355'968'000'000'000); }
    static DateTime FromUnixSeconds(int64_t seconds);
    static DateTime FromUnixMilliseconds(int64_t milliseconds);

    // The device's own clock. Game rules ask ITime or the corrected clock instead.
    static DateTime SystemUtcNow();

    // Reads an ISO 8601 date; one without a zone counts as UTC. Returns false and leaves the result alone
    // if the text is none.
    static bool TryParse(std::string_view text, DateTime& result);

    constexpr int64_t Ticks() const { return _ticks; }
    Calendar ToCalendar() const;
    constexpr DateTime Date() const { return DateTime(_ticks - _ticks % TimeSpan::TicksPerDay); }
    int64_t ToUnixSeconds() const;
    int64_t ToUnixMilliseconds() const;
    std::string ToIsoString() const; // 2020-01-31T12:00:00Z, with a fraction only if there is one

    constexpr auto operator<=>(const DateTime&) const = default;
    friend DateTime operator+(DateTime date, TimeSpan span);
    friend DateTime operator-(DateTime date, TimeSpan span);
    friend TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a._ticks - b._ticks); }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }

private:
    int64_t _ticks = 0;
};

} // namespace Palvo
