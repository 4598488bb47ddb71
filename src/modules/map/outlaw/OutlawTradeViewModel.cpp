#include "modules/map/outlaw/OutlawTradeViewModel.h"

#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "modules/map/MappingState.h"
#include "stores/map/IOutlawTradeService.h"

namespace Palvo {

OutlawTradeViewModel::OutlawTradeViewModel(const Needs& needs)
    : TradeShopViewModel(needs.Shop, needs.Trades.Orders,
                         {"OutlawTrade.NotEnoughIngredients",
                          "Not enough ingredients to trade for this item!", "OutlawTrade.CannotCraftMore",
                          "Not enough ingredients to craft more of this item!"}),
      _needs(needs) {
    SetItemInfoSubviewModel(&needs.ItemInfo);
}

void OutlawTradeViewModel::Setup(const MapEntity& outlaw) {
    _outlaw = std::make_shared<MapEntity>(outlaw);
    Open([this] {
        return _needs.Trades
            .GetShopItems(uint32_t(_outlaw->Location.X), uint32_t(_outlaw->Location.Y),
                          int32_t(_outlaw->ParcelId), _outlaw->EntityId)
            .Then(Visit(), [this](const std::vector<Ref<OutlawShopItem>>& items) { return WaresOf(items); });
    });
}

std::vector<Ware> OutlawTradeViewModel::WaresOf(const std::vector<Ref<OutlawShopItem>>& items) {
    std::vector<Ware> wares;
    for (const Ref<OutlawShopItem>& item : items)
        if (item)
            wares.push_back({.Item = item->ItemType,
                             .Count = item->ItemCount,
                             .Cost = IngredientsOf(item->ItemCost, item->ResourceCost),
                             .Buy = [this, item](int amount) { return Buy(*item, amount); },
                             .Explain = [this, item] { _needs.ItemInfo.Show(item->ItemType, 0, false); }});
    return wares;
}

Promise<TradeBonusViewModel::RegisterAd> OutlawTradeViewModel::Buy(const OutlawShopItem& item, int amount) {
    const auto trade = _needs.Trades.OutlawTrade(int32_t(_outlaw->Location.X), int32_t(_outlaw->Location.Y),
                                                 int32_t(_outlaw->ParcelId), _outlaw->EntityId, item, amount);
    trade.Then(
        Visit(), [this](const Ref<OutlawPurchase>& purchase) { Show(WaresOf(purchase->ShopItems)); },
        [](const std::exception_ptr&) {});
    return trade.Then(this, [this](const Ref<OutlawPurchase>& purchase) {
        return TradeBonusViewModel::AdOf(_needs.Trades, purchase->TransactionId);
    });
}

void OutlawTradeViewModel::OnClosed() {
    TradeShopViewModel::OnClosed();
    _needs.ItemInfo.SetIsActive(false);
}

void OutlawTradeViewModel::OnCloseButtonPressed() { _needs.Signal.Fire(MappingState::Default); }

} // namespace Palvo

#include "moc_OutlawTradeViewModel.cpp"
