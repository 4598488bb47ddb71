#include "screens/shop/AdOfferViewModel.h"

#include "stores/shop/IAdLoadVerificationService.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

constexpr float LongestSearch = 15; // seconds

} // namespace

void AdOfferViewModel::LookForAd() {
    SetAdNotFound(false);
    SetWaitingForAd(true);
    _verification.VerifyAdReady(LongestSearch)
        .Then(this,
              [this](bool isReady) {
                  SetWaitingForAd(false);
                  SetAdNotFound(!isReady);
              })
        .Catch(this, [](const std::exception&) {}); // another search is under way and will tell
}

bool AdOfferViewModel::IsAdExpected() {
    const bool isExpected = GetWaitingForAd() || GetIsWatching();
    if (isExpected) _adNotices.Show("WaitingOnAd", "Waiting on ad");
    return isExpected;
}

} // namespace Palvo

#include "moc_AdOfferViewModel.cpp"
