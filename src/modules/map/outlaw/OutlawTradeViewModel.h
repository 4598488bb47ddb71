#pragma once

#include "core/Ref.h"
#include "screens/inventory/PlayerInventoryEntryInfoPopupViewModel.h"
#include "screens/trade/TradeShopViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct MapEntity;
struct OutlawShopItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IOutlawTradeService;
class MappingStateSignal;

// The shop of an outlaw on the map.
class OutlawTradeViewModel final : public TradeShopViewModel {
    Q_OBJECT
    PROPERTY(Palvo::PlayerInventoryEntryInfoPopupViewModel*, ItemInfoSubviewModel)
public:
    struct Needs {
        IOutlawTradeService& Trades;
        MappingStateSignal& Signal;
        PlayerInventoryEntryInfoPopupViewModel& ItemInfo;
        TradeShopViewModel::Needs Shop;
    };
    explicit OutlawTradeViewModel(const Needs& needs);

    // Asks for the shop of the outlaw to whom the player is on the way.
    void Setup(const MapEntity& outlaw);
    void OnClosed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    std::vector<Ware> WaresOf(const std::vector<Ref<OutlawShopItem>>& items);
    Promise<TradeBonusViewModel::RegisterAd> Buy(const OutlawShopItem& item, int amount);

    const Needs _needs;
    Ref<MapEntity> _outlaw;
};

} // namespace Palvo
