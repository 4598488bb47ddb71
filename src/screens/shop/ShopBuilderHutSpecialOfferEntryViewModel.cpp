/*
 * Drives a shop entry that either sells the builder pass or hands out its runes, depending on
 * IsOwned. The two dates are stored and the seconds are worked out from the clock at each read, so
 * the setters have to announce the change themselves. A new collection date comes in through the
 * signal.
 */
#include "screens/shop/ShopBuilderHutSpecialOfferEntryViewModel.h"

#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "screens/Navigator.h"
#include "screens/shop/BuilderPass.h"
#include "stores/PaidCommand.h"
#include "stores/shop/CollectBuilderHutSubscriptionSignal.h"

namespace Palvo {

ShopBuilderHutSpecialOfferEntryViewModel::ShopBuilderHutSpecialOfferEntryViewModel(const Needs& needs)
    : _needs(needs) {
    needs.Collected.Subscribe(this, &ShopBuilderHutSpecialOfferEntryViewModel::SetCanCollectAt);
}

void ShopBuilderHutSpecialOfferEntryViewModel::SetCanCollectAt(DateTime canCollectAt) {
    _canCollectAt = canCollectAt;
    OnPropertyChanged("SecondsLeft");
}

// Negative once the date has passed; OnCollectButtonClicked takes zero and below as ready.
double ShopBuilderHutSpecialOfferEntryViewModel::GetSecondsLeft() const {
    return (_canCollectAt - PalvoTime::UtcNow()).TotalSeconds();
}

void ShopBuilderHutSpecialOfferEntryViewModel::SetEnd(DateTime end) {
    _end = end;
    OnPropertyChanged("SecondsToEnd");
}

double ShopBuilderHutSpecialOfferEntryViewModel::GetSecondsToEnd() const {
    return (_end - PalvoTime::UtcNow()).TotalSeconds();
}

void ShopBuilderHutSpecialOfferEntryViewModel::OnInfoButtonClicked() {
    _needs.Navigator.Open("BuilderPassInfo");
}

// Who owns it is told by the subscriptions.
void ShopBuilderHutSpecialOfferEntryViewModel::OnPurchaseButtonClicked() {
    if (!GetIsOwned()) _needs.Pass.Buy().Catch(this, [](const std::exception&) {});
}

void ShopBuilderHutSpecialOfferEntryViewModel::OnCollectButtonClicked() {
    if (!GetIsOwned() || GetSecondsLeft() > 0) return;
    // The order of the handlers matters: an ended pass is caught first and puts the entry back on
    // sale, while the general handler would log it as a failure.
    _needs.Runes.Collect()
        .Catch(this, [this](const BuilderPassEndedError&) { SetIsOwned(false); })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "ShopBuilderHutSpecialOfferEntryViewModel.OnCollectButtonClicked() Failed "
                                  "to collect daily reward!");
        });
}

} // namespace Palvo

#include "moc_ShopBuilderHutSpecialOfferEntryViewModel.cpp"
