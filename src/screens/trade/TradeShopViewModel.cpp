#include "screens/trade/TradeShopViewModel.h"

#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "screens/army/Armory.h"
#include "stores/UnderWay.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

#include <algorithm>
#include <utility>

namespace Palvo {

TradeCardViewModel::TradeCardViewModel(const Palvo::Ware& ware)
    : _valueItemType(int(ware.Item)), _valueItemCount(std::max(1, ware.Count)),
      _valueHasInfo(bool(ware.Explain)), _valueIsSpecial(ware.EndsAt != DateTime::MaxValue()), _ware(ware) {}

void TradeCardViewModel::Refresh(const Armory& armory) {
    QVariantList ingredients;
    for (const Ingredient& part : _ware.Cost)
        ingredients.push_back(QVariantMap{{"Type", int(part.Type)},
                                          {"Count", part.Count},
                                          {"OwnedCount", TradeAmountViewModel::OwnedOf(part.Type, armory)}});
    SetTradeIngredients(ingredients);
    SetCanCraft(TradeAmountViewModel::MostOf(_ware.Cost, armory) > 0);
}

double TradeCardViewModel::GetSecondsLeft() const {
    return GetIsSpecial() ? std::max(0.0, (_ware.EndsAt - PalvoTime::UtcNow()).TotalSeconds()) : 0;
}

TradeShopViewModel::TradeShopViewModel(const Needs& needs, UnderWay& orders, Words words)
    : _needs(needs), _words(std::move(words)), _amount(MakeOwned<TradeAmountViewModel>(needs.Armory)),
      _bonus(MakeOwned<TradeBonusViewModel>(needs.Bonus)) {
    SetAmount(_amount.get());
    SetBonus(_bonus.get());
    needs.Armory.OnChanged.Subscribe(this, &TradeShopViewModel::Refresh);
    _amount->OnNoMore.Subscribe(
        this, [this] { _needs.Notices.Show(_words.NoMore, _words.NoMoreBuiltIn, _words.Seconds); });
    _amount->OnTrade.Subscribe(this, &TradeShopViewModel::Trade);
    orders.Show(this, [this](bool isUnderWay) { _amount->SetIsSending(isUnderWay); });
}

void TradeShopViewModel::Open(std::function<Promise<std::vector<Ware>>()> fetch) {
    OnClosed();
    _visit.Renew();
    Show({});
    const auto owned = _needs.Bonus.Inventory.GetInventoryItems(); // which lets it look for changes
    _loading->Run([this, fetch = std::move(fetch), owned](Owner* latest) {
        return fetch().Then(latest, [this, latest, owned](const std::vector<Ware>& wares) {
            if (_needs.Armory.IsKnown()) return Show(wares), Promise<>::Resolved();
            return owned.Then(latest,
                              [this, wares] { Show(wares); }); // else the player could pay for nothing
        });
    });
}

void TradeShopViewModel::Show(const std::vector<Ware>& wares) {
    OwnedRows<TradeCardViewModel>::List cards;
    for (const Ware& ware : wares) {
        if (ware.Item == ItemTypeEnum::None) continue;
        cards.push_back(MakeOwned<TradeCardViewModel>(ware));
        cards.back()->OnChosen.Subscribe(this, [this](TradeCardViewModel& card) { Choose(card.Ware()); });
    }
    Wares().Set(std::move(cards));
    Refresh();
}

void TradeShopViewModel::Refresh() {
    QVariantList ingredients;
    std::vector<ItemTypeEnum> known;
    for (const auto& card : Wares()) {
        card->Refresh(_needs.Armory);
        for (const Ingredient& part : card->Ware().Cost) {
            if (std::ranges::count(known, part.Type)) continue;
            known.push_back(part.Type);
            ingredients.push_back(
                QVariantList{int(part.Type), TradeAmountViewModel::OwnedOf(part.Type, _needs.Armory)});
        }
    }
    SetPlayerAvailableTradeIngredients(ingredients);
}

void TradeShopViewModel::Choose(const Ware& ware) {
    if (ware.EndsAt < PalvoTime::UtcNow())
        return _needs.Notices.Show("SpecialOfferExpired", "Special Offer is Expired");
    if (TradeAmountViewModel::MostOf(ware.Cost, _needs.Armory) == 0)
        return _needs.Notices.Show(_words.TooExpensive, _words.TooExpensiveBuiltIn, _words.Seconds);
    _chosen = ware;
    _amount->Choose(_chosen.Item, _chosen.Cost, _chosen.Count);
}

void TradeShopViewModel::Trade() {
    if (_chosen.EndsAt < PalvoTime::UtcNow()) { // while they chose how much
        _amount->SetIsActive(false);
        return _needs.Notices.Show("SpecialOfferExpired", "Special Offer is Expired");
    }
    const int amount = _amount->GetAmountToTrade();
    const int brought = amount * std::max(1, _chosen.Count);
    const auto trade = _chosen.Buy(amount);
    trade.Then(
        this, // who has left may be back
        [this, brought, item = _chosen.Item](const TradeBonusViewModel::RegisterAd& ad) {
            if (!TradesOnAndOn())
                _amount->SetIsActive(false);
            else if (_amount->GetIsActive())
                _amount->Choose(_chosen.Item, _chosen.Cost, _chosen.Count);
            _bonus->Show(item, brought, ad);
        },
        [](const std::exception_ptr&) {});
    // Also of those who have left, and believe that it worked.
    trade.Catch(this, [this](const std::exception_ptr& error) {
        if (IsStillUnderWay(error)) return;
        Log::Exception(error, "Nothing was traded");
        OnRefused(error);
        _needs.Bonus.Inventory.Setup().Catch(this, [](const std::exception&) {}); // never guessed
    });
}

void TradeShopViewModel::OnRefused(const std::exception_ptr& error) { _needs.Notices.ShowReason(error); }

void TradeShopViewModel::OnClosed() {
    _amount->SetIsActive(false);
    _bonus->OnAdPopupExitButtonPressed();
}

} // namespace Palvo

#include "moc_TradeShopViewModel.cpp"
