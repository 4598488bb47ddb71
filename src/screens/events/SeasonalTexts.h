/*
 * Supplies fixed English wording for a seasonal contest, chosen by its event type, for use when
 * the content brings no texts of its own.
 */
#pragma once

#include "protocol/enumerations/Empires.h"

namespace Palvo {

// What stands in for the texts of a contest that the content has none for.
struct SeasonalTexts {
    // These point to string literals, which last as long as the program, so a copy can be kept
    // freely and nobody frees them.
    const char *Name, *Description, *Items;
};

inline SeasonalTexts BuiltInTextsOf(EventTypeEnum contest) {
    switch (contest) {
    case EventTypeEnum::SEASONAL_CONTEST_THANKSGIVING:
        return {"Thanksgiving Event!", "Gobble up the most Corn before the season ends to win free runes!",
                "Corn"};
    case EventTypeEnum::SEASONAL_CONTEST_CHRISTMAS:
        return {
            "Christmas Event!",
            "Tis the season! Be one of the top players to collect the most Holiday Gifts before the season "
            "ends and win free runes!",
            "Holiday Gifts"};
    case EventTypeEnum::SEASONAL_CONTEST_HALLOWEEN:
        return {
            "Jack-O-Lantern Event!",
            "No tricks, only treats! Collect the most Jack-o'-Lanterns before the season ends to win free "
            "runes!",
            "Jack-O'-Lanterns"};
    // Event types that are no seasonal contest also land here, so the caller gets three non-null
    // texts for whatever value it passes.
    default:
        return {"Seasonal Event!", "Collect the most seasonal items to win free runes!!", "Seasonal items"};
    }
}

} // namespace Palvo
