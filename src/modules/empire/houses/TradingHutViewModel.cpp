#include "modules/empire/houses/TradingHutViewModel.h"

#include "api/records/map/MapBuildings.h"
#include "api/records/shop/Ads.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "protocol/enumerations/Items.h"
#include "screens/Navigator.h"
#include "stores/inventory/ITradingService.h"
#include "stores/shop/IAdProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

TradingHutViewModel::TradingHutViewModel(const Needs& needs)
    : TradeShopViewModel(needs.Shop, needs.Trades.Orders,
                         {"Trade.TooExpensive", "You do not have enough resources to complete this trade!",
                          "Trade.CannotAddMore", "Cannot trade more resources than what you own!", 1.3f}),
      _needs(needs) {}

void TradingHutViewModel::OnOpened() {
    _stay.Renew();
    Open([this] { return FetchWares(); });
    AwaitNewOffers();
    _needs.Shop.Bonus.Ads.GetAdBonusTypeStats(AdTypeEnum::BoostExchangeCollection)
        .Then(Visit(), [this](const AdBonusTypeStats& bonus) { SetBoostAmount(bonus.BonusValue); })
        .Catch(Visit(), [this](const std::exception&) { SetBoostAmount(0); });
}

void TradingHutViewModel::OnClosed() {
    _stay.Renew();
    _newOffers.Cancel();
    TradeShopViewModel::OnClosed();
}

// The end of the special offer is asked for first: once it has passed, there are new offers.
Promise<std::vector<Ware>> TradingHutViewModel::FetchWares() {
    return _needs.Trades.GetTradeOfferExpiration()
        .Catch(Visit(), [](const std::exception&) { return PalvoTime::UtcNow() + TimeSpan::FromMinutes(10); })
        .Then(Visit(), [this](DateTime specialEndsAt) {
            return _needs.Trades.GetAllTradeoffers().Then(
                Visit(), [this, specialEndsAt](const std::vector<TradeOffer>& offers) {
                    return WaresOf(offers, specialEndsAt);
                });
        });
}

// They come while the player looks at the old ones, which stay if there is no answer.
void TradingHutViewModel::AwaitNewOffers() {
    _needs.Trades.GetTradeOfferExpiration()
        .Then(&_stay,
              [this](DateTime specialEndsAt) {
                  _newOffers.AskForNext(specialEndsAt, [this] {
                      FetchWares()
                          .Then(&_stay, [this](const std::vector<Ware>& wares) { Show(wares); })
                          .Catch(&_stay, [](const std::exception&) {});
                      AwaitNewOffers();
                  });
              })
        .Catch(&_stay, [](const std::exception&) {});
}

std::vector<Ware> TradingHutViewModel::WaresOf(const std::vector<TradeOffer>& offers,
                                               DateTime specialEndsAt) {
    if (offers.empty()) Log::Exception("no trade offers found", "TradingHutViewModel.SetupTradeOffers()");
    std::vector<Ware> wares;
    for (const TradeOffer& offer : offers)
        wares.push_back({.Item = offer.OutputItemType,
                         .Count = offer.OutputAmount,
                         .Cost = {{offer.InputItemType, offer.InputAmount}},
                         .Buy = [this, offer](int amount) { return Trade(offer, amount); },
                         .EndsAt = offer.IsSpecialOffer ? specialEndsAt : DateTime::MaxValue()});
    std::ranges::stable_partition(wares,
                                  [](const Ware& ware) { return ware.EndsAt != DateTime::MaxValue(); });
    return wares;
}

Promise<TradeBonusViewModel::RegisterAd> TradingHutViewModel::Trade(const TradeOffer& offer, int amount) {
    return _needs.Trades.Trade(offer.InputItemType, offer.OutputAmount * amount, offer.OutputItemType)
        .Then(this, [this](const Ref<TradeTransaction>& trade) {
            return TradeBonusViewModel::AdOf(_needs.Trades, trade->TransactionID);
        });
}

void TradingHutViewModel::OnRefused(const std::exception_ptr& error) {
    _needs.Shop.Notices.ShowFailure(error, "Trade.Incomplete", "Trade unable to be completed!");
}

void TradingHutViewModel::OnCloseButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_TradingHutViewModel.cpp"
