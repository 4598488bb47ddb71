#pragma once

#include "engine/views/ViewModel.h"

#include "core/Ref.h" // not first: moc trips over <compare>

namespace Palvo::inline Api::inline Poco {
struct ShopItem;
}

namespace Palvo {

class InAppPurchaseShopChestPopupViewModel;
class InAppPurchaseShopPopupSpecialOfferViewModel;
class IPlayerInventory;
class IShopProvider;
class PromiseTimerRunner;

// Something that the shop sells for runes, for an ad or for nothing.
class ShopItemEntryViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ItemType, 0)     // an ItemTypeEnum
    QUIET_PROPERTY(int, ItemAmount, 0)   // how much of it one gets
    QUIET_PROPERTY(int, ItemCostType, 0) // an ItemTypeEnum
    QUIET_PROPERTY(int, ItemCostAmount, 0)
    QUIET_PROPERTY(bool, CanAfford, true) // as long as nothing else is known
public:
    struct Needs {
        IPlayerInventory& Inventory;
        IShopProvider& Shop;
        InAppPurchaseShopPopupSpecialOfferViewModel& OfferPopup;
        InAppPurchaseShopChestPopupViewModel& ChestPopup;
        PromiseTimerRunner& Timers;
    };
    const Ref<ShopItem>& Item() const { return _item; }

protected:
    ShopItemEntryViewModel(const Ref<ShopItem>& item, const Needs& needs);

    void ShowItem(const Ref<ShopItem>& item);

    const Needs _needs;

private:
    void CheckPrice();

    Ref<ShopItem> _item;
};

// One of today's deals. Each can be bought once.
class DailyDealEntryViewModel final : public ShopItemEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsBought, false)
    QUIET_PROPERTY(bool, IsAdWatchRequired, false)
public:
    DailyDealEntryViewModel(const Ref<ShopItem>& item, const Needs& needs);
    Q_INVOKABLE void OnPurchaseClicked();

private:
    void ShowState();

    Scope _state;
};

// Gold, or a pack of speed-ups.
class ShopResourcePurchaseViewModel final : public ShopItemEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, ItemId) // its name stands under it
public:
    ShopResourcePurchaseViewModel(const Ref<ShopItem>& item, const Needs& needs);
    Q_INVOKABLE void OnPurchaseClicked();
};

class ShopChestEntryViewModel final : public ShopItemEntryViewModel {
    Q_OBJECT
public:
    ShopChestEntryViewModel(const Ref<ShopItem>& item, const Needs& needs)
        : ShopItemEntryViewModel(item, needs) {}
    Q_INVOKABLE void OnPurchaseClicked();
    Q_INVOKABLE void OnInfoClicked(); // the odds
};

} // namespace Palvo
