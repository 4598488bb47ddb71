#include "modules/map/outposts/OutpostTypeSelectViewModel.h"

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/ItemTypes.h"
#include "api/records/shop/Ads.h"
#include "foundation/contracts/GameState.h"
#include "screens/Travel.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/IOutpostService.h"
#include "stores/shop/IAdProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

int OutpostCardViewModel::Tier() const {
    return 10 * (1 + GetInventoryItemType() - int(InventoryItemTypeEnum::OutpostCommonCaller));
}

OutpostTypeSelectViewModel::OutpostTypeSelectViewModel(const Needs& needs)
    : AdOfferViewModel(needs.Verification, needs.Notices), _needs(needs) {
    needs.Inventory.OnInventoryItemsChanged.Subscribe(this, &OutpostTypeSelectViewModel::SetupEntries);
}

void OutpostTypeSelectViewModel::Open(int slot) {
    _slot = slot;
    SetIsActive(true);
    LookForAd();
    _needs.Inventory.GetInventoryItems().Then(
        this, [this](const std::vector<InventoryItem>& items) { SetupEntries(items); });
}

void OutpostTypeSelectViewModel::SetupEntries(const std::vector<InventoryItem>& items) {
    SetIsKnown(true);
    OwnedRows<OutpostCardViewModel>::List cards;
    for (const InventoryItem& item : items) {
        if (item.Count == 0 || item.ItemType < InventoryItemTypeEnum::OutpostCommonCaller ||
            item.ItemType > InventoryItemTypeEnum::OutpostLegendaryCaller)
            continue;
        cards.push_back(MakeOwned<OutpostCardViewModel>(int(item.ItemType), int(item.Count)));
        cards.back()->OnChosen.Subscribe(this, [this, tier = cards.back()->Tier()](int) {
            _needs.Outposts.SelectedSlotId = uint32_t(_slot);
            _needs.Outposts.SelectedOutpostTierLevel = OutpostTierLevelEnum(tier);
            _needs.Travel.ToMap(MapEntryIntentEnum::GoToLandClaim);
        });
    }
    std::ranges::stable_sort(cards, [](const auto& a, const auto& b) { return a->Tier() > b->Tier(); });
    Cards().Set(std::move(cards));
}

void OutpostTypeSelectViewModel::OnAdWatchButtonPressed() {
    WatchOnce([this] { return Watch(); });
}

Promise<> OutpostTypeSelectViewModel::Watch() {
    SetIsActive(false);
    const PlayerPlace here = _needs.Travel.Here();
    return _needs.Ads.GetAdBoost(AdTypeEnum::GenerateOutpostCard)
        .Then(this,
              [this, here](const Ref<AdInstance>& ad) { return _needs.Ads.ShowAd(ad->AdInstanceId, here); })
        .Then(
            this,
            [this, here, slot = _slot] {
                // With the card that the ad has brought. The player may have chosen another slot meanwhile.
                if (!here.IsLeft()) Open(GetIsActive() ? _slot : slot);
            },
            [this](const std::exception_ptr& error) {
                _needs.Inventory.Setup(); // what it brought after all
                return Promise<>::Rejected(error);
            })
        .Catch(this, [](const AdClosedException&) {})
        .Catch(this, [this](const std::exception&) { _needs.Notices.Show("AdNotReady", "Ad not ready!"); });
}

} // namespace Palvo

#include "moc_OutpostTypeSelectViewModel.cpp"
