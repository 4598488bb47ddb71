#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "screens/shop/AdOfferViewModel.h"
#include "stores/inventory/Gains.h"

#include <functional>

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
}

namespace Palvo {

class IAdProvider;
class IPlayerInventory;

// What a trade has brought, and more of it for an ad.
class TradeBonusViewModel : public AdOfferViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsAdPopupVisible, false)
    QUIET_PROPERTY(int, ItemCount, 0)
    QUIET_PROPERTY(int, CraftedItemType, 0)
    QUIET_PROPERTY(bool, HasBonus, false) // an ad can add to this trade, once
public:
    struct Needs {
        IAdProvider& Ads;
        IPlayerInventory& Inventory;
        IAdLoadVerificationService& AdVerification;
        ErrorNotices& Notices;
    };
    explicit TradeBonusViewModel(const Needs& needs);

    // Registers the ad for the trade that has just been made. None: there is no bonus for it.
    using RegisterAd = std::function<Promise<Ref<AdInstance>>()>;
    template <class Trades> static RegisterAd AdOf(Trades& trades, const std::string& tradeId) {
        if (tradeId.empty()) return nullptr;
        return [&trades, tradeId] { return trades.GetBonus(tradeId); };
    }
    void Show(ItemTypeEnum item, int count, RegisterAd registerAd);

    Q_INVOKABLE void OnAcceptWatchAdButtonPressed();
    Q_INVOKABLE void OnAdPopupExitButtonPressed();

private:
    void TellOf(const AskForGains& askForGains);

    const Needs _needs;
    RegisterAd _registerAd;
    Scope _trade; // the one on show
};

} // namespace Palvo
