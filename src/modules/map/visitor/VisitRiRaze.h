#pragma once

#include "foundation/contracts/IDialogService.h"
#include "modules/map/MappingState.h"
#include "ui/Texts.h"

namespace Palvo {

constexpr uint32_t LevelToHelpRiRaze = 3; // of the great hall

// Opens the visitor's event, or tells the player what they lack for it.
inline void VisitRiRaze(uint32_t greatHallLevel, Owner* owner, MappingStateSignal& signal,
                        ITextProvider& texts, IDialogService& dialogs, float secondsOfText) {
    if (greatHallLevel >= LevelToHelpRiRaze) return signal.Fire(MappingState::RiRazeEventDetails);
    GetTextOr(texts, owner, std::string("Events.RiRaze.RequiresGH3"),
              "Reach Great Hall Level 3 to Participate")
        .Then(owner, [&dialogs, secondsOfText](const std::string& text) {
            ShowStandardErrorText(dialogs, text, secondsOfText);
        });
}

} // namespace Palvo
