#include "screens/trade/TradeBonusViewModel.h"

#include "api/records/inventory/LootCrates.h"
#include "foundation/IntExtensions.h"
#include "screens/shop/ReadyAd.h"

#include <utility>

namespace Palvo {

TradeBonusViewModel::TradeBonusViewModel(const Needs& needs)
    : AdOfferViewModel(needs.AdVerification, needs.Notices), _needs(needs) {}

void TradeBonusViewModel::Show(ItemTypeEnum item, int count, RegisterAd registerAd) {
    _trade.Renew();
    SetIsWatching(false);
    _registerAd = std::move(registerAd);
    SetHasBonus(bool(_registerAd));
    SetCraftedItemType(int(item));
    SetItemCount(count);
    SetIsAdPopupVisible(true);
    if (GetHasBonus()) LookForAd();
}

void TradeBonusViewModel::OnAcceptWatchAdButtonPressed() {
    if (!_registerAd || IsAdExpected()) return;
    SetIsWatching(true);
    NoteBelongings(&_trade, _needs.Inventory)
        .Then(&_trade,
              [this](const AskForGains& askForGains) {
                  return WatchForBonus(_needs.Ads, _needs.Inventory, _needs.Notices, &_trade, _registerAd)
                      .Then(&_trade, [this, askForGains](bool isWatched) {
                          SetIsWatching(false);
                          if (!isWatched) return; // the offer stays
                          _registerAd = nullptr;
                          SetHasBonus(false);
                          SetIsAdPopupVisible(false);
                          TellOf(askForGains);
                      });
              })
        .Catch(&_trade, [this](const std::exception&) { SetIsWatching(false); });
}

void TradeBonusViewModel::TellOf(const AskForGains& askForGains) {
    const auto item = ItemTypeEnum(GetCraftedItemType());
    askForGains()
        .Then(&_trade,
              [this, item](const Ref<GeneratedLootCrateItem>& gains) {
                  const uint32_t count = CountOf(*gains, item);
                  if (count == 0) return;
                  _needs.Notices.ShowItem("TradeBonus", "+" + UIntExtensions::ToScalar(count) + " {0}", item);
              })
        .Catch(&_trade, [](const std::exception&) {}); // it lies in the bag all the same
}

void TradeBonusViewModel::OnAdPopupExitButtonPressed() {
    _trade.Renew(); // an ad that is still looked for comes too late
    SetIsAdPopupVisible(false);
}

} // namespace Palvo

#include "moc_TradeBonusViewModel.cpp"
