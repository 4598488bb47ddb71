#include "screens/trade/TradeBonusViewModel.h"

#include "screens/shop/ReadyAd.h"

#include <utility>

namespace Palvo {

TradeBonusViewModel::TradeBonusViewModel(const Needs& needs)
    : AdOfferViewModel(needs.AdVerification, needs.Notices), _needs(needs) {}

void TradeBonusViewModel::Show(ItemTypeEnum item, int count, RegisterAd registerAd) {
    _trade.Renew();
    _isWatching = false;
    _registerAd = std::move(registerAd);
    SetHasBonus(bool(_registerAd));
    SetCraftedItemType(int(item));
    SetItemCount(count);
    SetIsAdPopupVisible(true);
    if (GetHasBonus()) LookForAd();
}

void TradeBonusViewModel::OnAcceptWatchAdButtonPressed() {
    if (!_registerAd || IsAdExpected() || std::exchange(_isWatching, true)) return;
    WatchForBonus(_needs.Ads, _needs.Inventory, _needs.Notices, &_trade, _registerAd)
        .Then(&_trade, [this](bool isWatched) {
            _isWatching = false;
            if (!isWatched) return; // the offer stays
            _registerAd = nullptr;
            SetHasBonus(false);
            SetIsAdPopupVisible(false);
        });
}

void TradeBonusViewModel::OnAdPopupExitButtonPressed() {
    _trade.Renew(); // an ad that is still looked for comes too late
    SetIsAdPopupVisible(false);
}

} // namespace Palvo

#include "moc_TradeBonusViewModel.cpp"
