#pragma once

#include "engine/views/ViewModel.h"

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

private:
    IAdLoadVerificationService& _verification;
    ErrorNotices& _adNotices;
};

} // namespace Palvo
