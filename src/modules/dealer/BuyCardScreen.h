#pragma once

#include "modules/dealer/BuyCardViewModel.h"
#include "modules/dealer/CardDealerState.h"
#include "modules/dealer/DealerGreeting.h"
#include "screens/IModuleScreen.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

// Where the dealer greets, and sells her cards.
class BuyCardScreen final : public IModuleScreen<CardDealerState> {
public:
    BuyCardScreen(MainUIViewModel& main, BuyCardViewModel& buyCard, ResourceBarsViewModel& resourceBars,
                  DealerGreeting& greeting)
        : _main(main), _buyCard(buyCard), _resourceBars(resourceBars), _greeting(greeting) {}

    CardDealerState State() const override { return CardDealerState::BuyCard; }
    void Enter(CardDealerState) override {
        _buyCard.OnOpened();
        _main.SetActiveViews({&_buyCard, &_resourceBars});
        _greeting.Speak();
    }
    void Exit(CardDealerState) override { _greeting.Dismiss(); }
    bool MayLeave() const override { return _buyCard.GetCanClickEitherButton(); }

private:
    MainUIViewModel& _main;
    BuyCardViewModel& _buyCard;
    ResourceBarsViewModel& _resourceBars;
    DealerGreeting& _greeting;
};

} // namespace Palvo
