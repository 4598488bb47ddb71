#pragma once

#include "modules/dealer/CardDealerState.h"
#include "screens/ModuleMachine.h"

namespace Palvo {

class BuyCardViewModel;
class CardDealerExpirationTimer;
class DealerGreeting;
class DealerStage;
class ICardDealerProvider;
class ILoadingScreenService;
class PurchasedCardViewModel;
class ResourceBarsViewModel;
class Travel;
struct CardDealerEntryIntentSignal;
struct RefreshCardDealerDataSignal;

// Leads through the screens at the card dealer's cart. What a draw shows is no screen: the way back never
// leads there.
class CardDealerStateMachine final : public ModuleMachine<CardDealerState> {
public:
    struct Needs {
        Parts& Module;
        CardDealerStateSignal& Signal;
        CardDealerEntryIntentSignal& EntryIntent;
        RefreshCardDealerDataSignal& Refresh;
        ICardDealerProvider& Dealer;
        DealerStage& Stage;
        BuyCardViewModel& BuyCard;
        PurchasedCardViewModel& PurchasedCard;
        ResourceBarsViewModel& ResourceBars;
        DealerGreeting& Greeting;
        CardDealerExpirationTimer& Expiration;
        ILoadingScreenService& Loading;
        Palvo::Travel& Travel;
        ModuleServices& Services;
    };
    explicit CardDealerStateMachine(const Needs& needs);

    void OpenWantedScreen() override;

private:
    void OnEntered() override;
    void OnLeft() override;
    Promise<> ReadDealer();
    void WelcomeWithMusic();

    const Needs _needs;
    CardDealerEntryIntentEnum _entryIntent{};
};

} // namespace Palvo
