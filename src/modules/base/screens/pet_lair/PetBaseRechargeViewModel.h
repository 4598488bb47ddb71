#pragma once

#include "core/DateTime.h"
#include "screens/shop/AdOfferViewModel.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct InventoryItem;
}

namespace Palvo {

class IAdProvider;
class IPetService;
class IPlayerInventory;
class Navigator;

// A pet that has fetched something sleeps for a while. It wakes at once for an item, or for an ad.
class PetBaseRechargeViewModel final : public AdOfferViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, PetLevel, 1)
    COMPUTED(double, ReadyAt) // seconds from now
    QUIET_PROPERTY(int, RechargeItemsNeeded, 0)
    QUIET_PROPERTY(int, RechargeItemsOwned, 0)
    QUIET_PROPERTY(int, RechargeItemType, 0) // an ItemTypeEnum
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(bool, IsWaking, false)
public:
    struct Needs {
        Palvo::Navigator& Navigator;
        IPlayerInventory& Inventory;
        IPetService& Pets;
        IAdProvider& Ads;
        IAdLoadVerificationService& AdVerification;
        ErrorNotices& Notices;
    };
    explicit PetBaseRechargeViewModel(const Needs& needs);

    void OnOpened();
    Q_INVOKABLE void OnRechargeNowPressed();
    Q_INVOKABLE void OnRechargeFreePressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void InventoryItemsUpdated(const std::vector<InventoryItem>& items);
    Promise<> Watch();
    void Leave(); // the pet is awake

    const Needs _needs;
    Scope _loading;
    DateTime _activeAt;
};

} // namespace Palvo
