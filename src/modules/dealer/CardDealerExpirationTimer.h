#pragma once

#include "core/DateTime.h"
#include "core/Owner.h"

namespace Palvo {

class CardDealerStateSignal;
class DealerGreeting;
class GameStateSignal;
class IDialogService;
class ITextProvider;
class Navigator;
class PromiseTimerRunner;
class Travel;

// Whoever has been summoned by a calling card leaves again. The player is told once, and led back to the map.
class CardDealerExpirationTimer final : private Owner {
public:
    struct Needs {
        GameStateSignal& GameState;
        CardDealerStateSignal& Signal;
        DealerGreeting& Greeting;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        Palvo::Travel& Travel;
        Palvo::Navigator& Navigator;
        PromiseTimerRunner& Timers;
    };
    explicit CardDealerExpirationTimer(const Needs& needs) : _needs(needs) {}

    void SetupExpireTimer(DateTime expireTime); // in place of an earlier one
    void Stop();                                // the player has left

private:
    void TellPlayer();
    void LeadBack();

    const Needs _needs;
    bool _hasTold = false;
    Scope _watch;
};

} // namespace Palvo
