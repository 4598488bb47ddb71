#include "screens/trade/TradeBonusViewModel.h"

#include "api/records/shop/Ads.h"
#include "screens/shop/ReadyAd.h"
#include "stores/inventory/IPlayerInventory.h"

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
    FindReadyAd(_needs.Ads, _needs.Notices, &_trade)
        .Then(&_trade, [this] { return _registerAd(); })
        .Then(&_trade, [this](const Ref<AdInstance>& ad) { return _needs.Ads.ShowAd(ad->AdInstanceId); })
        .Then(&_trade,
              [this] {
                  _registerAd = nullptr;
                  SetHasBonus(false);
                  SetIsAdPopupVisible(false);
              })
        .Catch(&_trade, [](const std::exception&) {}) // the offer stays
        .Then(&_trade, [this] {
            _isWatching = false;
            // Only the server knows what the ad was good for.
            _needs.Inventory.Setup().Catch(this, [](const std::exception&) {});
        });
}

} // namespace Palvo

#include "moc_TradeBonusViewModel.cpp"
