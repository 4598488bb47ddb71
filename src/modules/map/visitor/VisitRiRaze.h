#pragma once

#include "modules/map/MappingState.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

constexpr uint32_t LevelToHelpRiRaze = 3; // of the great hall

// Opens the visitor's event, or tells the player what they lack for it.
inline void VisitRiRaze(uint32_t greatHallLevel, MappingStateSignal& signal, ErrorNotices& notices,
                        float secondsOfText) {
    if (greatHallLevel >= LevelToHelpRiRaze) return signal.Fire(MappingState::RiRazeEventDetails);
    notices.Show("Events.RiRaze.RequiresGH3", "Reach Great Hall Level 3 to Participate", secondsOfText);
}

} // namespace Palvo
