/*
 * Shows one shop item per entry and passes a tap on to the popup that sells it. ShowItem stores
 * the record, copies it into the view's properties and checks the price, which is checked again
 * whenever the inventory changes. Daily deals also follow updates of their item.
 */
#include "screens/shop/ShopItemEntryViewModel.h"

#include "api/records/shop/Shop.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "screens/shop/InAppPurchaseShopChestPopupViewModel.h"
#include "screens/shop/InAppPurchaseShopPopupSpecialOfferViewModel.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IShopProvider.h"

namespace Palvo {

ShopItemEntryViewModel::ShopItemEntryViewModel(const Ref<ShopItem>& item, const Needs& needs)
    : _needs(needs) {
    // This comes before the subscription because CheckPrice reads _item.
    ShowItem(item);
    needs.Inventory.OnResourceItemsChanged.Subscribe(this, [this] { CheckPrice(); });
}

void ShopItemEntryViewModel::ShowItem(const Ref<ShopItem>& item) {
    _item = item;
    const Resource cost = item->ItemCost.empty() ? Resource{ResourceItemTypeEnum::Rune} : item->ItemCost[0];
    SetItemType(int(item->ItemType));
    SetItemAmount(int(item->ItemCount));
    SetItemCostType(int(cost.ResourceType));
    SetItemCostAmount(cost.ResourceValue);
    CheckPrice();
}

void ShopItemEntryViewModel::CheckPrice() {
    // Free items stop here: an empty ItemCost has no element 0 to read below. For the rest
    // CanAfford keeps its old value until the answer comes, or if the check fails.
    if (GetItemCostAmount() <= 0) return SetCanAfford(true);
    _needs.Inventory.CanAfford(std::vector{_item->ItemCost[0]})
        .Then(this, [this](bool canAfford) { SetCanAfford(canAfford); })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "ShopItemEntryViewModel.CheckPrice() Failed!");
        });
}

DailyDealEntryViewModel::DailyDealEntryViewModel(const Ref<ShopItem>& item, const Needs& needs)
    : ShopItemEntryViewModel(item, needs) {
    ShowState();
    needs.Shop.OnShopItemUpdated.Subscribe(this, [this](const Ref<ShopItem>& updated) {
        if (updated->ItemId != Item()->ItemId) return;
        ShowItem(updated);
        ShowState();
    });
}

void DailyDealEntryViewModel::ShowState() {
    const std::optional<DateTime> boughtAt = Item()->LastPurchasedAt;
    // The date may lie slightly ahead. With a date of 12:00:03 and a clock at 12:00:00 the deal is
    // not bought yet; the timer below runs ShowState again at 12:00:03, which then finds it
    // bought.
    SetIsBought(boughtAt && *boughtAt <= PalvoTime::UtcNow());
    SetIsAdWatchRequired(Item()->IsAdWatchRequired);
    // Renewed at each pass, so that a wait for an earlier date does not linger beside the new one.
    _state.Renew();
    if (!boughtAt || GetIsBought()) return;
    // The server's clock is a little ahead.
    _needs.Timers.Until(&_state, *boughtAt).Then(this, [this] { ShowState(); });
}

void DailyDealEntryViewModel::OnPurchaseClicked() { _needs.OfferPopup.SetupFromShopItem(Item(), true); }

// The kind of gold stands in its identifier.
ShopResourcePurchaseViewModel::ShopResourcePurchaseViewModel(const Ref<ShopItem>& item, const Needs& needs)
    : ShopItemEntryViewModel(item, needs) {
    SetItemId(QString::fromStdString(item->ItemId));
    bool isNumber = false;
    const int type = GetItemId().toInt(&isNumber);
    // Overrides the type set by the base constructor: an ItemId of "12" on a gold item makes
    // ItemType 12, while a name leaves it as it was. Another ShowItem would undo this.
    if (isNumber && item->ItemType == ItemTypeEnum::Gold) SetItemType(type);
}

void ShopResourcePurchaseViewModel::OnPurchaseClicked() {
    _needs.OfferPopup.SetupFromShopItem(Item(), false);
}

void ShopChestEntryViewModel::OnPurchaseClicked() { _needs.ChestPopup.Open(*Item()); }
void ShopChestEntryViewModel::OnInfoClicked() { _needs.ChestPopup.ShowOddsOf(Item()->ItemType); }

} // namespace Palvo

#include "moc_ShopItemEntryViewModel.cpp"
