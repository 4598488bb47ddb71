#pragma once

#include "foundation/contracts/GameState.h"
#include "modules/dealer/CardDealerState.h"
#include "screens/ModuleMachine.h"

namespace Palvo {

// Leads through the screens at the card dealer's cart.
class CardDealerStateMachine final : public ModuleMachine<CardDealerState> {
public:
    CardDealerStateMachine(CardDealerStateSignal& signal, Parts& parts)
        : ModuleMachine(GameState::CardDealerView, CardDealerState::BuyCard, signal, parts) {}
};

} // namespace Palvo
