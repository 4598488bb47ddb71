#pragma once

#include "core/Promise.h"
#include "engine/views/ViewModel.h"

#include <utility>

namespace Palvo {

class ErrorNotices;
class IAdLoadVerificationService;

// A screen that offers something for an ad, and looks for one as soon as it opens.
class AdOfferViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, WaitingForAd, false)
    QUIET_PROPERTY(bool, AdNotFound, false)
public:
    AdOfferViewModel(IAdLoadVerificationService& verification, ErrorNotices& notices)
        : _verification(verification), _adNotices(notices) {}

    Q_INVOKABLE void OnRetryButtonPressed() { LookForAd(); }

protected:
    void LookForAd();
    // Tells the player to wait if it still looks for one.
    bool IsAdExpected();
    // One ad at a time, however often the player taps until it begins.
    template <class Watch> void WatchOnce(Watch watch) {
        if (IsAdExpected() || std::exchange(_isWatching, true)) return;
        watch().Finally(this, [this] { _isWatching = false; });
    }

private:
    IAdLoadVerificationService& _verification;
    ErrorNotices& _adNotices;
    bool _isWatching = false;
};

} // namespace Palvo
