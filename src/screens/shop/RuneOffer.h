#pragma once

#include "core/Owner.h"
#include "screens/Navigator.h"
#include "ui/RuneQuestion.h"

namespace Palvo {

// For those who lack runes: a question that leads to the shop.
class RuneOffer final : private Owner {
public:
    RuneOffer(ITextProvider& texts, IDialogService& dialogs, Navigator& navigator)
        : _texts(texts), _dialogs(dialogs), _navigator(navigator) {}

    // Resolved when the player has answered, whatever they said.
    Promise<> Show() {
        return AskToBuyRunes(this, _texts, _dialogs).Then(this, [this](bool isAccepted) {
            if (isAccepted) _navigator.Open("InAppPurchaseShop");
        });
    }

private:
    ITextProvider& _texts;
    IDialogService& _dialogs;
    Navigator& _navigator;
};

} // namespace Palvo
