#pragma once

#include "core/Enumeration.h"
#include "core/StateSignal.h"

namespace Palvo {

// The screens at the card dealer's cart. Tutorial flows name them by these numbers.
ENUMERATION(CardDealerState, Init = 0, BuyCard = 1, PurchasedCard = 2, InAppPurchaseShop = 3, None = 4,
            TutorialDynamic = 5, TutorialDrawFreeCard = 6, TutorialReceivedFirstAxeman = 7, ShopLootCrate = 8,
            TutorialDrawFreeCardFinished = 9, BuilderPassInfo = 10, TutorailBlank = 11,
            CardDealerPostAnimation = 12, CardDealerPostAnimationClear = 13)

// Asks for another screen of the dealer's.
class CardDealerStateSignal : public StateSignal<CardDealerState> {};

} // namespace Palvo
