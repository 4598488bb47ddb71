#pragma once

#include "modules/dealer/CardDealerState.h"
#include "screens/TutorialSteps.h"

namespace Palvo {

class DealerGreeting;
class MainUIViewModel;
class NewUnitDiscoveredViewModel;
class PurchasedCardViewModel;
class ResourceBarsViewModel;
class TutorialBuyCardViewModel;

// The steps that a tutorial takes at the dealer's: the player draws a first card, and looks at it.
class CardDealerTutorial final : public TutorialSteps<CardDealerState> {
public:
    struct Needs {
        CardDealerStateSignal& Signal;
        PromiseTimerRunner& Timers;
        IDialogService& Dialogs;
        MainUIViewModel& Main;
        DealerGreeting& Greeting;
        TutorialBuyCardViewModel& BuyCard;
        NewUnitDiscoveredViewModel& NewUnit;
        PurchasedCardViewModel& PurchasedCard;
        ResourceBarsViewModel& ResourceBars;
    };
    explicit CardDealerTutorial(const Needs& needs)
        : TutorialSteps(needs.Signal, needs.Timers, needs.Dialogs), _needs(needs) {}

    bool LetsGo(CardDealerState from, CardDealerState to) override;

private:
    void AddSteps() override;

    const Needs _needs;
};

} // namespace Palvo
