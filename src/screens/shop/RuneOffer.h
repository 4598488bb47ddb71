#pragma once

#include "core/Owner.h"
#include "foundation/contracts/IDialogService.h"
#include "screens/Navigator.h"
#include "ui/Texts.h"

namespace Palvo {

// For those who lack runes: a question that leads to the shop.
class RuneOffer final : private Owner {
public:
    RuneOffer(ITextProvider& texts, IDialogService& dialogs, Navigator& navigator)
        : _texts(texts), _dialogs(dialogs), _navigator(navigator) {}

    // Resolved when the player has answered, whatever they said.
    Promise<> Show() {
        return GetTextsOr(_texts, this, {"NotEnoughRunes.Title", "NotEnoughRunes.Message"},
                          {"Not enough runes!", "Visit shop to aquire more runes?"})
            .Then(this,
                  [this](const std::vector<std::string>& texts) {
                      return _dialogs.DisplayAlert(texts[0], texts[1], true, false);
                  })
            .Then(this, [this](bool isAccepted) {
                if (isAccepted) _navigator.Open("InAppPurchaseShop");
            });
    }

private:
    ITextProvider& _texts;
    IDialogService& _dialogs;
    Navigator& _navigator;
};

} // namespace Palvo
