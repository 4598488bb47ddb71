#pragma once

#include "foundation/contracts/IDialogService.h"
#include "ui/Texts.h"

namespace Palvo {

// For those who lack runes: whether they would like to visit the shop.
inline Promise<bool> AskToBuyRunes(Owner* owner, ITextProvider& texts, IDialogService& dialogs) {
    return GetTextsOr(texts, owner, {"NotEnoughRunes.Title", "NotEnoughRunes.Message"},
                      {"Not enough runes!", "Visit shop to aquire more runes?"})
        .Then(owner, [&dialogs](const std::vector<std::string>& question) {
            return dialogs.DisplayAlert(question[0], question[1], true, false);
        });
}

} // namespace Palvo
