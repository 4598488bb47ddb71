#pragma once

#include "core/Promise.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class ErrorNotices;
class IAdLoadVerificationService;

// A screen that offers something for an ad, and looks for one as soon as it opens.
class AdOfferViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, WaitingForAd, false)
    QUIET_PROPERTY(bool, AdNotFound, false)
    QUIET_PROPERTY(bool, IsWatching, false) // from the press until the ad is over: it is registered first
public:
    AdOfferViewModel(IAdLoadVerificationService& verification, ErrorNotices& notices)
        : _verification(verification), _adNotices(notices) {}

    Q_INVOKABLE void OnRetryButtonPressed() { LookForAd(); }

protected:
    void LookForAd();
    // Tells the player to wait if it still looks for one, or if one is about to begin.
    bool IsAdExpected();
    // One ad at a time, however often the player taps until it begins.
    template <class Watch> void WatchOnce(Watch watch) {
        if (IsAdExpected()) return;
        SetIsWatching(true);
        watch().Finally(this, [this] { SetIsWatching(false); });
    }

private:
    IAdLoadVerificationService& _verification;
    ErrorNotices& _adNotices;
};

} // namespace Palvo
