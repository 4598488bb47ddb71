#include "screens/shop/InAppPurchaseShopChestPopupViewModel.h"

#include "api/records/shop/Shop.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "screens/loot_crate/AwaitCrate.h"
#include "screens/shop/InAppPurchaseShopPopupRollRatesViewModel.h"
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "screens/shop/ShopRecords.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IShopLootCrateService.h"
#include "stores/shop/IShopProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

void InAppPurchaseShopChestPopupViewModel::Open(const ShopItem& item) {
    _needs.Chests.SetShopLootCrateItemId(item.ItemId);
    SetItemType(int(item.ItemType));
    SetItemCostType(int(item.ItemCost.empty() ? ResourceItemTypeEnum::Rune : item.ItemCost[0].ResourceType));
    SetItemCostAmount(item.ItemCost.empty() ? 0 : item.ItemCost[0].ResourceValue);
    _asking.Renew();
    SetIsWaiting(true);
    _needs.Inventory.CanAfford(PriceOf(item)).Then(&_asking, [this](bool canAfford) {
        SetCanAfford(canAfford);
        SetIsWaiting(false);
    });
    _needs.Shop.GetShopResetTime().Then(this, [this](DateTime resetsAt) { _pricesEndAt = resetsAt; });
    SetIsActive(true);
}

void InAppPurchaseShopChestPopupViewModel::ShowOddsOf(ItemTypeEnum chest) {
    _needs.GreatHall.GetGreatHallLevel()
        .Then(this,
              [this, chest](uint32_t level) {
                  return _needs.Shop.GetLootCrateTypeSettings(level, chest)
                      .Then(this, [this, chest, level](const LootCrateTypeSettings& settings) {
                          _needs.RollRates.SetupFromLootCrateTypeSettings(settings);
                          _needs.RollRates.SetChestType(int(chest));
                          _needs.RollRates.SetGreatHallLevel(int(level));
                          _needs.RollRates.SetIsActive(true);
                      });
              })
        .Catch(this, [this](const std::exception& error) {
            Log::Exception(error, "InAppPurchaseShopChestPopupViewModel.ShowOddsOf() Failed!");
            _needs.Notices.Show("Shop.NoOdds", "The odds are not known right now. Please try again later.");
        });
}

void InAppPurchaseShopChestPopupViewModel::OnCancelButtonClicked() {
    _needs.RollRates.SetIsActive(false);
    SetIsActive(false);
}

void InAppPurchaseShopChestPopupViewModel::OnPurchaseButtonClicked() {
    if (!GetIsActive() || GetIsWaiting()) return; // a second tap, or one that is too early
    if (_pricesEndAt > DateTime() && _pricesEndAt <= PalvoTime::UtcNow()) {
        OnCancelButtonClicked();
        return _needs.Notices.Show("Shop.NewPrices", "The shop has new prices. Have another look!");
    }
    if (!GetCanAfford()) return _needs.Notices.Show("CannotAfford", "Cannot afford!");
    if (!_needs.Counter.GetIsAllowedToPurchaseRune())
        return _needs.Notices.Show("Your last purchase is still on its way.");
    OnCancelButtonClicked();
    const auto buy = [this] {
        return _needs.Counter.Serve([this] { return _needs.Chests.GetShopLootCrateItem(); });
    };
    AwaitCrate(_needs.Crates, _needs.Navigator, this, TileEntityTypeEnum(GetItemType()), "ShopLootCrate", buy)
        .Catch(this, [this](const std::exception_ptr& error) { _needs.Notices.ShowReason(error); });
}

} // namespace Palvo

#include "moc_InAppPurchaseShopChestPopupViewModel.cpp"
