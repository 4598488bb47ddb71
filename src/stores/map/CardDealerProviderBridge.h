#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/inventory/Gains.h"
#include "stores/map/ICardDealerProvider.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class CardDrawTypeEnum : int32_t;
}
namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
}

namespace Palvo {

class IArmyProvider;
class PromiseTimerRunner;
struct BaseInfoSignal;
struct DrawCardSignal;
struct IApiClientTile;

class CardDealerProviderBridge final : public ICardDealerProvider, private Owner {
public:
    struct Needs {
        IApiClientTile& Api;
        IPlayerInventory& Inventory;
        IArmyProvider& Army;
        BaseInfoSignal& BaseInfo;
        DrawCardSignal& DrawCard;
        PromiseTimerRunner& Timers;
    };
    explicit CardDealerProviderBridge(const Needs& needs);

    Promise<Ref<CardDealerRetrieve>> GetCardDealer() override;
    Promise<CardDraw> BuyCard() override;
    Promise<CardDraw> BuyMultiCard() override;

private:
    using Items = std::vector<InventoryItem>;
    using Purchase = Ref<CardDealerPurchase>;

    struct Drawn {
        Purchase Cards;
        Items OwnedBefore;
    };
    // Without an answer, this tells whether there was a draw.
    struct Before {
        Ref<BaseInfo> Dealer;
        DateTime FreeAt;
        Items Owned;
        AskForGains FindGains;
    };

    Promise<Ref<CardDealerRetrieve>> Read(const BaseInfo& dealer);
    Promise<CardDraw> Draw(CardDrawTypeEnum type);
    Promise<Before> Note();
    Promise<Purchase> Pay(const BaseInfo& dealer, CardDrawTypeEnum type);
    Promise<std::optional<Purchase>> FindCards(const Before& before);
    void TakePrices(const BaseInfo& dealer, const Purchase& purchase);
    // Whether the player has as much as before of all that the dealer takes.
    Promise<bool> HasPaidNothing(const std::vector<Resource>& before, const CardDealerRetrieve& dealer);
    Promise<CardDraw> Describe(const Drawn& drawn, size_t most);
    Promise<DrawnCard> Describe(InventoryItemTypeEnum type, bool isNew);

    const Needs _needs;
    Ref<BaseInfo> _dealer; // who was tapped last
    DateTime _freeAt;      // there is a card for nothing, as was heard last
    PaidCommand<Drawn> _draws{Draws};
};

} // namespace Palvo
