#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemRarityTypeEnum : int32_t;
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct CardDealerPurchase;
struct CardDealerRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

struct DrawnCard {
    ItemTypeEnum Type{};
    ItemRarityTypeEnum Rarity{};
    bool IsNew = false;         // the player never had one
    int32_t Count = 0;          // that the player has now
    int32_t NextLevelCount = 0; // that the troop's next level takes; 0 if there is none

    bool IsUpgradable() const { return NextLevelCount > 0 && Count >= NextLevelCount; }
};

using CardDraw = std::vector<DrawnCard>;

// The card dealer whom the player visits.
class ICardDealerProvider {
public:
    virtual ~ICardDealerProvider() = default;
    Event<const Ref<CardDealerPurchase>&> OnPricesChanged; // by each draw
    UnderWay Draws;

    virtual Promise<Ref<CardDealerRetrieve>> GetCardDealer() = 0;
    virtual Promise<CardDraw> BuyCard() = 0;
    virtual Promise<CardDraw> BuyMultiCard() = 0; // five
};

} // namespace Palvo
