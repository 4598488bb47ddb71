#pragma once

#include "core/Container.h"
#include "screens/shop/AdOfferViewModel.h"
#include "screens/shop/SpecialOfferEntryViewModel.h"
#include "ui/OwnedRows.h"

#include "core/DateTime.h" // not first: moc trips over <compare>
#include "core/Promise.h"
#include "core/Ref.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct PurchasableItem;
struct ShopItem;
struct ShopItemPurchase;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class GameStateSignal;
class IAchievementsProvider;
class IAdProvider;
class IInAppPurchaseProvider;
class ILootCrateItemProvider;
class InAppPurchaseValidatingSubViewModel;
class IPlayerInventory;
class IShopProvider;
class ISpecialOffersProvider;
class Navigator;
class PlayerPlace;
class PromiseTimerRunner;
class SkinFitting;
struct SetSkinPreviewSignal;

// Shows what an offer holds and sells it: one for real money, or one of the shop's own, which costs runes, an
// ad or nothing.
class InAppPurchaseShopPopupSpecialOfferViewModel final : public AdOfferViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(QString, Title) // of an offer for real money
    QUIET_PROPERTY(QString, Description)
    QUIET_PROPERTY(QString, CostText) // the store's own, empty until it is known
    QUIET_PROPERTY(bool, IsForMoney, false)
    QUIET_PROPERTY(int, ItemType, 0) // of one of the shop's own
    QUIET_PROPERTY(int, ItemAmount, 0)
    QUIET_PROPERTY(bool, IsPack, false) // of which the gold is counted, or wood or stone
    QUIET_PROPERTY(int, ItemCostType, 0)
    QUIET_PROPERTY(int, ItemCostAmount, 0)
    QUIET_PROPERTY(bool, CanAfford, false)
    QUIET_PROPERTY(bool, IsWaiting, false) // for what the player has
    QUIET_PROPERTY(bool, IsAdWatchRequired, false)
    QUIET_PROPERTY(int, MaxPurchasesAllowed, 0)
    QUIET_PROPERTY(int, TotalPurchasedCount, 0)
    COMPUTED(bool, IsFullyBought)
    QUIET_PROPERTY(bool, ShowTimer, false)
    COMPUTED(double, SecondsLeft)
    OWNED_ROWS(SpecialOfferEntryViewModel, OfferEntries)
public:
    struct Needs {
        IInAppPurchaseProvider& Store;
        ISpecialOffersProvider& SpecialOffers;
        IShopProvider& Shop;
        IPlayerInventory& Inventory;
        IAchievementsProvider& Achievements;
        IAdProvider& Ads;
        IAdLoadVerificationService& AdVerification;
        ErrorNotices& Notices;
        ILootCrateItemProvider& Crates;
        InAppPurchaseValidatingSubViewModel& Counter;
        SkinFitting& Fitting;
        Palvo::Navigator& Navigator;
        Palvo::SetSkinPreviewSignal& SetSkinPreviewSignal;
        GameStateSignal& GameState;
        PromiseTimerRunner& Timers;
    };
    explicit InAppPurchaseShopPopupSpecialOfferViewModel(const Needs& needs);

    void SetupFromPurchasableItem(const Ref<PurchasableItem>& offer);
    void SetupFromShopItem(const Ref<ShopItem>& item, bool expires);
    // The shop shows itself again. After a skin has been tried on its offer is still open.
    void OnShopOpened();
    void OnShopRestocked(); // what it sold for runes is gone

    Q_INVOKABLE void OnPurchaseButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed() { SetIsActive(false); }
    Q_INVOKABLE void OnTryOnPressed(int skin);

private:
    void Open(int maxPurchases, int purchases);
    void EndAt(DateTime end);
    bool IsOver() const;
    void TellThatItIsOver();
    void BuyOffer();
    void BuyShopItem();
    // Pays for it, and shows the ad if it costs one.
    Promise<Ref<ShopItemPurchase>> GetShopItem(const std::string& itemId, bool isForAd);
    Promise<bool> IsDealBought(const std::string& itemId);
    void OpenCrate(const Ref<ShopItemPurchase>& purchase, const PlayerPlace& here);

    const Needs _needs;
    Ref<PurchasableItem> _offer; // either this
    Ref<ShopItem> _shopItem;     // or that
    DateTime _endAt;             // the zero time if it does not end, or nobody knows when
    bool _isTryingOn = false;
    Scope _asking; // for what is on show
};

} // namespace Palvo
