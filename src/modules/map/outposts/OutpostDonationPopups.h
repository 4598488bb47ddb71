#pragma once

#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/Ref.h"
#include "modules/map/outposts/OutpostFillViewModel.h"
#include "screens/shop/AdOfferViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct Resource;
}

namespace Palvo {

class IAdProvider;
class IOutpostService;
class IPlayerInventory;

// Gives tokens to an outpost, as many as the player chooses.
class OutpostDonationPopupViewModel final : public OutpostFillViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(int, SelectedTokenCount, 0)
    QUIET_PROPERTY(int, OwnedTokenCount, 0) // without the chosen ones
    COMPUTED(bool, IsSending)
    COMPUTED(bool, CanConfirm)
public:
    OutpostDonationPopupViewModel(IOutpostService& outposts, IPlayerInventory& inventory,
                                  ErrorNotices& notices);

    Event<> OnInfo;                                // the player wants to know what tokens are for
    Event<const std::string&, uint32_t> OnDonated; // to this outpost, which now has this slot

    void CountTokens(); // of the player
    void Open(const Ref<MapEntity>& outpost);
    void Refresh(const Ref<MapEntity>& outpost); // others give tokens as well; none: it is gone
    void OnPropertyChanged(const std::string& propertyName) override;
    Q_INVOKABLE void OnMinusButtonPressed();
    Q_INVOKABLE void OnAdditionButtonPressed();
    Q_INVOKABLE void OnConfirmButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();
    Q_INVOKABLE void OnInfoButtonPressed() { OnInfo.Raise(); }

private:
    void Choose(int change);
    void CountOwned(const std::vector<Resource>& changed);

    IOutpostService& _outposts;
    IPlayerInventory& _inventory;
    ErrorNotices& _notices;
    Ref<MapEntity> _outpost;
    Scope _opening; // until it is closed
};

// Without a token: an ad brings some.
class OutpostNoTokensPopupViewModel final : public AdOfferViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(int, TokenRewardCount, 0)
    QUIET_PROPERTY(Palvo::DateTime, CanWatchAdAtTime)
    COMPUTED(double, SecondsLeft) // until then
public:
    struct Needs {
        IAdProvider& Ads;
        IAdLoadVerificationService& Verification;
        IPlayerInventory& Inventory;
        IOutpostService& Outposts;
        ErrorNotices& Notices;
    };
    explicit OutpostNoTokensPopupViewModel(const Needs& needs);

    Q_INVOKABLE void OnAdButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed() { SetIsActive(false); }

private:
    Promise<> Watch();

    const Needs _needs;
};

} // namespace Palvo
