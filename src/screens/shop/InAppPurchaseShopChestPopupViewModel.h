#pragma once

#include "engine/views/ViewModel.h"

#include "core/DateTime.h" // not first: moc trips over <compare>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct ShopItem;
}

namespace Palvo {

class ErrorNotices;
class IGreatHallProvider;
class ILootCrateItemProvider;
class IPlayerInventory;
class InAppPurchaseShopPopupRollRatesViewModel;
class InAppPurchaseValidatingSubViewModel;
class IShopLootCrateService;
class IShopProvider;
class Navigator;

// Sells a chest. What it holds is a matter of luck: the odds are one tap away.
class InAppPurchaseShopChestPopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(int, ItemCostType, 0)
    QUIET_PROPERTY(int, ItemCostAmount, 0)
    QUIET_PROPERTY(bool, CanAfford, false)
    QUIET_PROPERTY(bool, IsWaiting, false) // for what the player has
public:
    struct Needs {
        IShopProvider& Shop;
        IShopLootCrateService& Chests;
        ILootCrateItemProvider& Crates;
        IGreatHallProvider& GreatHall;
        IPlayerInventory& Inventory;
        InAppPurchaseShopPopupRollRatesViewModel& RollRates;
        InAppPurchaseValidatingSubViewModel& Counter;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
    };
    explicit InAppPurchaseShopChestPopupViewModel(const Needs& needs) : _needs(needs) {}

    void Open(const ShopItem& item);
    void ShowOddsOf(ItemTypeEnum chest);

    Q_INVOKABLE void OnInfoButtonClicked() { ShowOddsOf(ItemTypeEnum(GetItemType())); }
    Q_INVOKABLE void OnPurchaseButtonClicked();
    Q_INVOKABLE void OnCancelButtonClicked();

private:
    const Needs _needs;
    DateTime _pricesEndAt;
    Scope _asking; // about the chest on show
};

} // namespace Palvo
