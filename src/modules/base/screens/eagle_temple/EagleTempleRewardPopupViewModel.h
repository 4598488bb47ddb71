#pragma once

#include "core/Ref.h"
#include "screens/shop/AdOfferViewModel.h"

#include <string>

namespace Palvo::inline Api::inline Poco {
struct EagleTempleExchangeTransaction;
}

namespace Palvo {

class IAdProvider;
class IAlertIconService;
class IDialogService;
class IEagleTempleService;
class IPlayerInventory;
class ITextProvider;

// Tells what the eagle has given, and offers more of it for an ad.
class EagleTempleRewardPopupViewModel final : public AdOfferViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(int, TokenRewardCount, 0)
    QUIET_PROPERTY(bool, HasBonus, false) // that an ad can add
    QUIET_PROPERTY(float, TokenAdExtraPercentage, 0) // a share of the reward
public:
    struct Needs {
        IAdProvider& Ads;
        IEagleTempleService& Temple;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        IPlayerInventory& Inventory;
        IAlertIconService& AlertIcons;
        IAdLoadVerificationService& AdVerification;
        ErrorNotices& Notices;
    };
    explicit EagleTempleRewardPopupViewModel(const Needs& needs);

    void SetupAd(const Ref<EagleTempleExchangeTransaction>& transaction);
    Q_INVOKABLE void OnWatchAdButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    const Needs _needs;
    std::string _lastTransactionId; // empty once an ad has added to it
};

} // namespace Palvo
