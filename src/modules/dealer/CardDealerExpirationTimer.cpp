#include "modules/dealer/CardDealerExpirationTimer.h"

#include "core/PromiseTimer.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/dealer/CardDealerState.h"
#include "modules/dealer/DealerGreeting.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "ui/Texts.h"

namespace Palvo {

void CardDealerExpirationTimer::SetupExpireTimer(DateTime expireTime) {
    if (_hasTold) return;
    _watch.Renew();
    _needs.Timers.Until(&_watch, expireTime)
        .Then(&_watch,
              [this] { // a card that is being paid for still comes
                  return _needs.Timers.Until(&_watch, [this] { return _needs.Navigator.MayBeInterrupted(); });
              })
        .Then(&_watch, [this] { TellPlayer(); });
}

void CardDealerExpirationTimer::Stop() {
    _watch.Renew();
    _hasTold = false;
}

void CardDealerExpirationTimer::TellPlayer() {
    _hasTold = true;
    GetTextsOr(_needs.Texts, this,
               {"CallingCardExpired.Title", "CallingCardExpired.Message", "CallingCardExpired.ConfirmButton"},
               {"Time's Up!", "Calling Card Expired", "Return To Map"})
        .Then(&_watch,
              [this](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert(texts[0], texts[1], texts[2], false);
              })
        .Then(&_watch, [this] { LeadBack(); });
}

// The screens go at once, and she has a moment to wave.
void CardDealerExpirationTimer::LeadBack() {
    _needs.Greeting.Dismiss();
    _needs.Signal.Fire(CardDealerState::None);
    _needs.Timers.Wait(this, 1).Then(this, [this] {
        if (_needs.GameState.CurrentState() == GameState::CardDealerView) _needs.Travel.ToMap();
    });
}

} // namespace Palvo
