/*
 * Shows what a purchase at a merchant's has brought and plays the countdown that closes the popup.
 * The merchant's name sets the text, Show() opens the view, and the button starts the countdown.
 */
#include "modules/outside/notifications/MerchantEventRewardViewModel.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ITextProvider.h"
#include "ui/MainCanvases.h"
#include "ui/contracts/ICountLerpController.h"

namespace Palvo {

void MerchantEventRewardViewModel::SetMerchantName(const QString& value) {
    if (_valueMerchantName == value) return;
    _valueMerchantName = value;
    // The English sentence stands until the looked-up text arrives, and stays if the lookup fails.
    SetCollectRewardText(QString("You unlocked the rune chest with your %1 purchase!").arg(value));
    // Drops a lookup for the previous merchant, whose late answer would overwrite the new text.
    _text.Renew();
    _textProvider.GetText(TextWithArgs("Events.CollectRewardText", {value.toStdString()}))
        .Then(
            &_text, [this](const std::string& text) { SetCollectRewardText(QString::fromStdString(text)); },
            [](const std::exception_ptr& error) {
                Log::Exception(error, "MerchantEventRewardViewModel.MerchantName");
            });
    OnPropertyChanged("MerchantName");
}

void MerchantEventRewardViewModel::Show() {
    // Ends a countdown still running for the previous reward; otherwise it would close this one.
    _collecting.Renew();
    SetIsCollecting(false);
    _layer.AddView(*this);
}

void MerchantEventRewardViewModel::OnReturnButtonClicked() {
    // A second click during the countdown must not start another.
    if (GetIsCollecting()) return;
    SetIsCollecting(true);
    _countLerpController
        .CountTo(
            &_collecting, [this](int32_t count) { SetRewardCount(count); }, GetRewardCount(), 0, 0.75f)
        .Then(&_collecting, [this] { return _timers.Wait(&_collecting, 1.5f); })
        .Finally(&_collecting, [this] { _layer.RemoveView(*this); });
}

} // namespace Palvo

#include "moc_MerchantEventRewardViewModel.cpp"
