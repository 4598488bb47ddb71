#include "modules/dealer/CardDealerTutorial.h"

#include "modules/dealer/BuyCardViewModel.h"
#include "modules/dealer/DealerGreeting.h"
#include "modules/dealer/PurchasedCardViewModel.h"
#include "modules/dealer/TutorialCardDealerProvider.h"
#include "screens/army/NewUnitDiscoveredViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

using Step = CardDealerState;

void CardDealerTutorial::AddSteps() {
    AddBeginning(
        Step::TutorialDrawFreeCard,
        [this] {
            _needs.BuyCard.ShowMenu();
            _needs.Main.SetActiveViews({&_needs.BuyCard, &_needs.ResourceBars});
            _needs.Greeting.Speak();
            _needs.NewUnit.OnClosed.Subscribe(&_step,
                                              [this] { _signal.Fire(Step::TutorialDrawFreeCardFinished); });
        },
        [this] { _needs.BuyCard.Leave(); });
    AddMoment(
        Step::TutorialDrawFreeCardFinished, [this] { _needs.Main.RemoveAllViews(); }, Step::TutorialDynamic);
    AddStep(
        Step::TutorialReceivedFirstAxeman,
        [this] {
            _needs.Greeting.Dismiss();
            _needs.PurchasedCard.Show(TutorialCardDealerProvider::FirstCard());
            _needs.Main.SetActiveViews({&_needs.PurchasedCard, &_needs.ResourceBars});
        },
        [this] { _needs.PurchasedCard.Hide(); });
}

// The first card leads on in the tutorial, and to no others.
bool CardDealerTutorial::LetsGo(Step from, Step to) {
    if (from != Step::TutorialReceivedFirstAxeman || to != Step::CardDealerPostAnimationClear) return true;
    _signal.Fire(Step::TutorialDynamic);
    return false;
}

} // namespace Palvo
