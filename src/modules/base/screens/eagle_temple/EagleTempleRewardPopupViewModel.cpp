#include "modules/base/screens/eagle_temple/EagleTempleRewardPopupViewModel.h"

#include "api/records/inventory/Inventory.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/CharacterText.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/shop/ReadyAd.h"
#include "stores/base/IEagleTempleService.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/Texts.h"

namespace Palvo {

EagleTempleRewardPopupViewModel::EagleTempleRewardPopupViewModel(const Needs& needs)
    : AdOfferViewModel(needs.AdVerification, needs.Notices), _needs(needs) {
    needs.Ads.GetAdBonusTypeStats(AdTypeEnum::BoostTokenCollection)
        .Then(this,
              [this](const AdBonusTypeStats& bonus) { SetTokenAdExtraPercentage(float(bonus.BonusValue)); })
        .Catch(this, [](const std::exception&) {}); // it names none
}

void EagleTempleRewardPopupViewModel::SetIsActive(const bool& value) {
    if (_valueIsActive == value) return;
    _valueIsActive = value;
    OnPropertyChanged("IsActive");
    if (!value) return;
    AttributionEvents::Log("EagleTempleReward");
    LookForAd();
}

void EagleTempleRewardPopupViewModel::SetupAd(const Ref<EagleTempleExchangeTransaction>& transaction) {
    _lastTransactionId = transaction->TransactionId;
    SetHasBonus(!_lastTransactionId.empty());
}

void EagleTempleRewardPopupViewModel::OnWatchAdButtonPressed() {
    if (_lastTransactionId.empty()) return;
    WatchOnce([this] {
        return WatchForBonus(_needs.Ads, _needs.Inventory, _needs.Notices, this,
                             [this] { return _needs.Temple.GetBonus(_lastTransactionId); })
            .Then(this, [this](bool isWatched) {
                if (!isWatched) return; // the offer stays
                _lastTransactionId.clear();
                AttributionEvents::Log("EagleTempleAdWatched");
                OnCloseButtonPressed();
            });
    });
}

void EagleTempleRewardPopupViewModel::OnCloseButtonPressed() {
    SetIsActive(false);
    const std::vector<AlertTypeEnum> hint = {AlertTypeEnum::FirstTokenExchangeMiniTutorial};
    _needs.AlertIcons.CheckActiveAlertIcons(hint).Then(this, [this, hint](int32_t count) {
        if (count == 0) return;
        _needs.AlertIcons.DismissAlertIcons(hint).Catch(this, [](const std::exception&) {});
        GetTextOr(_needs.Texts, this, "EagleTemple.Tutorial.AfterDonation",
                  "Use the tokens to donate at an outpost. It will help you and your friends.")
            .Then(this, [this](const std::string& text) {
                _needs.Dialogs.ShowCharacterText({PageSpokenBy(CharacterPortraitEnum::Eagle, text)});
            });
    });
}

} // namespace Palvo

#include "moc_EagleTempleRewardPopupViewModel.cpp"
