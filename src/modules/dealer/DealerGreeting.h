#pragma once

#include "core/PromiseTimer.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/IDialogService.h"
#include "ui/Texts.h"

namespace Palvo {

// The dealer welcomes whoever comes to her cart, once a visit.
class DealerGreeting final : private Owner {
public:
    DealerGreeting(IDialogService& dialogs, ITextProvider& texts, PromiseTimerRunner& timers)
        : _dialogs(dialogs), _texts(texts), _timers(timers) {}

    void BeginVisit() {
        _visit.Renew();
        _hasSpoken = false;
    }
    void Speak() {
        _visit.Renew();
        if (_hasSpoken) return;
        _timers.Wait(&_visit, 0.85f)
            .Then(&_visit,
                  [this] {
                      return GetTextOr(_texts, &_visit, "CardDealerEnter",
                                       "Welcome! What mysterious mercenary will you uncover today?");
                  })
            .Then(&_visit, [this](const std::string& text) {
                _hasSpoken = true;
                CharacterTextPage page;
                page.Position = 0.3f; // above her buttons
                page.LeftCharacterActive = true;
                page.LeftCharacterPortrait = CharacterPortraitEnum::CardDealerDefault;
                page.FullScreenPress = false;
                page.Text = text;
                _dialogs.ShowCharacterText({page});
            });
    }
    // The player does something else.
    void Dismiss() {
        _visit.Renew();
        _dialogs.ShowNextCharacterText().Catch(this, [](const std::exception&) {}); // she says nothing
    }

private:
    IDialogService& _dialogs;
    ITextProvider& _texts;
    PromiseTimerRunner& _timers;
    Scope _visit;
    bool _hasSpoken = false;
};

} // namespace Palvo
