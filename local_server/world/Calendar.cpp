#include "world/Calendar.h"

#include <algorithm>
#include <cmath>

namespace LocalServer {

Dates DatesOf(const World& world, const Rhythm& rhythm, DateTime then) {
    const DateTime first = world.FirstDay() + TimeSpan::FromDays(rhythm.Begins);
    if (!rhythm.Days) return {first, DateTime::MaxValue()};
    const TimeSpan length = TimeSpan::FromDays(rhythm.Days);
    const double over = rhythm.Every ? std::floor((then - first - length).TotalDays() / rhythm.Every) + 1 : 0;
    const DateTime begins = first + TimeSpan::FromDays(std::max(0., over) * rhythm.Every);
    return {begins, begins + length};
}

i32 DayOf(const World& world, DateTime then) {
    return i32(std::floor((then - world.FirstDay()).TotalDays()));
}

DateTime EndOfDay(const World& world, DateTime then) {
    return world.FirstDay() + TimeSpan::FromDays(DayOf(world, then) + 1);
}

} // namespace LocalServer
