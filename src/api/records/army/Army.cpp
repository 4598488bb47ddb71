/*
 * Works out how long a troop trains for a given number of barracks, and whether a training has
 * ended by PalvoTime's clock.
 */
#include "api/records/army/Army.h"

#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo::inline Api::inline Poco {

TimeSpan TroopUnit::GetBarracksWaitTime(uint32_t barracksAmount) const {
    if (BarracksWaitTime.IsEmpty()) return TimeSpan::Zero();
    const auto [fewest, most] =
        std::minmax_element(BarracksWaitTime.begin(), BarracksWaitTime.end(),
                            [](const auto& a, const auto& b) { return a.first < b.first; });
    // With entries for 1 and 3 barracks, 5 gets the time of 3, while 0 or the gap at 2 gets that
    // of 1.
    if (barracksAmount > most->first) return most->second;
    const TimeSpan* waitTime = BarracksWaitTime.Find(barracksAmount);
    return waitTime ? *waitTime : fewest->second;
}

bool BarrackUnit::IsFinished() const { return AvailableAfter <= PalvoTime::UtcNow(); }

} // namespace Palvo::inline Api::inline Poco
