#pragma once

#include "api/records/map/MapBuildings.h"
#include "stores/map/ICardDealerProvider.h"

namespace Palvo {

// The dealer of a tutorial: she gives an axeman away, and the server knows nothing of it.
class TutorialCardDealerProvider final : public ICardDealerProvider {
public:
    static DrawnCard FirstCard() { return {ItemTypeEnum::Axeman, ItemRarityTypeEnum::Common, true, 1, 2}; }

    Promise<Ref<CardDealerRetrieve>> GetCardDealer() override {
        return Promise<Ref<CardDealerRetrieve>>::Resolved(std::make_shared<CardDealerRetrieve>());
    }
    Promise<CardDraw> BuyCard() override { return Promise<CardDraw>::Resolved(CardDraw{FirstCard()}); }
    Promise<CardDraw> BuyMultiCard() override { return BuyCard(); } // her button says that it is too early
};

} // namespace Palvo
