#pragma once

#include "core/DateTime.h"
#include "screens/trade/TradeAmountViewModel.h"
#include "screens/trade/TradeBonusViewModel.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

#include <functional>
#include <string>
#include <vector>

namespace Palvo {

// Something that the player gets for ingredients, once or several times.
struct Ware {
    ItemTypeEnum Item{};
    int Count = 1; // that one trade brings
    std::vector<Ingredient> Cost;
    std::function<Promise<TradeBonusViewModel::RegisterAd>(int amount)> Buy; // gives the ad that brings more
    std::function<void()> Explain;                                           // none: it needs no words
    DateTime EndsAt = DateTime::MaxValue();                                  // of a special offer
};

class UnderWay;

class TradeCardViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(int, ItemCount, 1)
    QUIET_PROPERTY(bool, CanCraft, false)
    QUIET_PROPERTY(bool, HasInfo, false)
    QUIET_PROPERTY(bool, IsSpecial, false)
    QUIET_PROPERTY(QVariantList, TradeIngredients) // see IngredientTag.qml
    COMPUTED(double, SecondsLeft)                  // of a special offer
public:
    explicit TradeCardViewModel(const Palvo::Ware& ware);

    Event<TradeCardViewModel&> OnChosen;

    const Palvo::Ware& Ware() const { return _ware; }
    void Refresh(const Armory& armory);
    Q_INVOKABLE void OnTradeButtonPressed() { OnChosen.Raise(*this); }
    Q_INVOKABLE void OnInfoButtonPressed() { _ware.Explain(); }

private:
    const Palvo::Ware _ware;
};

// A place where the player trades: what is to be had, what the player has of all that it takes, how much of
// it, and more for an ad.
class TradeShopViewModel : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(TradeCardViewModel, Wares)
    QUIET_PROPERTY(QVariantList, PlayerAvailableTradeIngredients) // of each its kind, and how much there is
    LOADED_BY(_loading)
    PROPERTY(Palvo::TradeAmountViewModel*, Amount)
    PROPERTY(Palvo::TradeBonusViewModel*, Bonus)
public:
    struct Needs {
        Palvo::Armory& Armory;
        ErrorNotices& Notices;
        TradeBonusViewModel::Needs Bonus;
    };
    // What it says when the player cannot pay, and each with what stands in for a missing text.
    struct Words {
        std::string TooExpensive, TooExpensiveBuiltIn, NoMore, NoMoreBuiltIn;
        float Seconds = 2.5f; // on the screen
    };

    void OnClosed();

protected:
    TradeShopViewModel(const Needs& needs, UnderWay& orders, Words words);

    // Asks for the wares. What came of an earlier visit no longer counts.
    void Open(std::function<Promise<std::vector<Ware>>()> fetch);
    void Show(const std::vector<Ware>& wares);
    virtual void OnRefused(const std::exception_ptr& error);
    virtual bool TradesOnAndOn() const {
        return false;
    } // the choice of an amount stays open for another trade
    Owner* Visit() { return &_visit; }

private:
    void Refresh();
    void Choose(const Ware& ware);
    void Trade();

    const Needs _needs;
    const Words _words;
    Owned<TradeAmountViewModel> _amount;
    Owned<TradeBonusViewModel> _bonus;
    Ware _chosen;
    Scope _visit;
};

} // namespace Palvo
