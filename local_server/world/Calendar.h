#pragma once

#include "world/World.h"

namespace LocalServer {

// When something takes place, in days since the world began, and after how many it comes again.
struct Rhythm {
    i32 Begins = 0;
    i32 Days = 0;  // 0: it has no end
    i32 Every = 0; // 0: it never comes again
};
struct Dates {
    DateTime Begins, Ends;
};
// The first time that is not over by then.
Dates DatesOf(const World& world, const Rhythm& rhythm, DateTime then);
// The days of the world turn half a day after the hour at which it began: nobody who comes back at the same
// time is there when trades, goals and what lies around change.
i32 DayOf(const World& world, DateTime then); // from 0
DateTime EndOfDay(const World& world, DateTime then);

} // namespace LocalServer
