#pragma once

#include "screens/trade/TradeShopViewModel.h"
#include "stores/Deadline.h"

namespace Palvo::inline Api::inline Poco {
struct TradeOffer;
}

namespace Palvo {

class ITradingService;
class Navigator;

// The trading hut, where one resource buys another. One offer is another one each day.
class TradingHutViewModel final : public TradeShopViewModel {
    Q_OBJECT
    QUIET_PROPERTY(double, BoostAmount, 0) // what an ad adds to a trade, 0.5 for half as much again
public:
    struct Needs {
        ITradingService& Trades;
        Palvo::Navigator& Navigator;
        PromiseTimerRunner& Timers;
        TradeShopViewModel::Needs Shop;
    };
    explicit TradingHutViewModel(const Needs& needs);

    void OnOpened();
    void OnClosed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    Promise<std::vector<Ware>> FetchWares();
    void AwaitNewOffers();
    std::vector<Ware> WaresOf(const std::vector<TradeOffer>& offers, DateTime specialEndsAt);
    Promise<TradeBonusViewModel::RegisterAd> Trade(const TradeOffer& offer, int amount);
    void OnRefused(const std::exception_ptr& error) override;
    bool TradesOnAndOn() const override { return true; }

    const Needs _needs;
    Scope _stay; // while the page is open
    Deadline _newOffers{_needs.Timers};
};

} // namespace Palvo
