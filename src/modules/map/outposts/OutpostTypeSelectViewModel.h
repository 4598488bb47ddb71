#pragma once

#include "screens/shop/AdOfferViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct InventoryItem;
}

namespace Palvo {

class IAdProvider;
class IOutpostService;
class IPlayerInventory;
class Travel;

// A card that calls an outpost of one tier.
class OutpostCardViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, InventoryItemType, 0)
    PROPERTY(int, Count, 0)
public:
    OutpostCardViewModel(int type, int count) : _valueInventoryItemType(type), _valueCount(count) {}

    Event<int> OnChosen; // by its type
    int Tier() const;    // OutpostTierLevelEnum
    Q_INVOKABLE void OnButtonPressed() { OnChosen.Raise(GetInventoryItemType()); }
};

// Lets the player choose the card for a new outpost; then they claim land for it. Whoever has no card can get
// one for an ad.
class OutpostTypeSelectViewModel final : public AdOfferViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    OWNED_ROWS(OutpostCardViewModel, Cards) // the rarest first
    QUIET_PROPERTY(bool, IsKnown, false)    // whether there are any
public:
    struct Needs {
        IPlayerInventory& Inventory;
        IOutpostService& Outposts;
        IAdProvider& Ads;
        IAdLoadVerificationService& Verification;
        ErrorNotices& Notices;
        Palvo::Travel& Travel;
    };
    explicit OutpostTypeSelectViewModel(const Needs& needs);

    void Open(int slot); // that the new outpost will fill
    Q_INVOKABLE void OnCloseButtonPressed() { SetIsActive(false); }
    Q_INVOKABLE void OnAdWatchButtonPressed();

private:
    Promise<> Watch();
    void SetupEntries(const std::vector<InventoryItem>& items);

    const Needs _needs;
    int _slot = 0;
};

} // namespace Palvo
