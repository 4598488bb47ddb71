#include "modules/base/screens/pet_lair/PetBaseRechargeViewModel.h"

#include "api/records/base/Pets.h"
#include "foundation/PalvoTime.h"
#include "screens/Navigator.h"
#include "screens/shop/ReadyAd.h"
#include "stores/Lists.h"
#include "stores/base/IPetService.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

PetBaseRechargeViewModel::PetBaseRechargeViewModel(const Needs& needs)
    : AdOfferViewModel(needs.AdVerification, needs.Notices), _needs(needs) {
    needs.Inventory.OnInventoryItemsChanged.Subscribe(this, &PetBaseRechargeViewModel::InventoryItemsUpdated);
    needs.Ads.OnAdClosedHandler.Subscribe(this, [this] { LookForAd(); });
    needs.Pets.Commands.Show(this, "Recharge", [this](bool isUnderWay) { SetIsWaking(isUnderWay); });
    // It may be awake after all.
    CommandNews::Instance().DoneAfterAll.Subscribe(this, [this] {
        if (_needs.Navigator.IsOn("PetRecharge")) OnOpened();
    });
}

double PetBaseRechargeViewModel::GetReadyAt() const {
    return (_activeAt - PalvoTime::UtcNow()).TotalSeconds();
}

void PetBaseRechargeViewModel::OnOpened() {
    _loading.Renew();
    SetIsLoading(true);
    SetRechargeItemsOwned(0);
    _needs.Pets.GetEquippedPet()
        .Then(&_loading, [this](PetTypeEnum pet) { return _needs.Pets.GetPetStatus(pet); })
        .Then(&_loading,
              [this](const Ref<PetStatus>& pet) {
                  SetPetLevel(int(pet->CurrentLevel));
                  _activeAt = pet->ActiveAt;
                  OnPropertyChanged("ReadyAt");
                  const InventoryItem cost =
                      pet->RechargeItemCost.empty() ? InventoryItem() : pet->RechargeItemCost.front();
                  SetRechargeItemType(int(cost.ItemType));
                  SetRechargeItemsNeeded(int(cost.Count));
                  return _needs.Inventory.GetInventoryItems();
              })
        .Then(&_loading, [this](const std::vector<InventoryItem>& items) { InventoryItemsUpdated(items); })
        .Catch(&_loading, [](const std::exception&) {}) // then the player owns none
        .Then(&_loading, [this] {
            LookForAd();
            SetIsLoading(false);
        });
}

void PetBaseRechargeViewModel::InventoryItemsUpdated(const std::vector<InventoryItem>& items) {
    const auto type = InventoryItemTypeEnum(GetRechargeItemType());
    if (const InventoryItem* owned = FindBy(items, &InventoryItem::ItemType, type))
        SetRechargeItemsOwned(int(owned->Count));
}

void PetBaseRechargeViewModel::OnRechargeNowPressed() {
    if (GetIsWaking() || GetIsWatching()) return; // one item is enough, and so is an ad
    if (GetRechargeItemsOwned() < GetRechargeItemsNeeded())
        return _needs.Notices.ShowItem("NotEnoughResource", "Not enough {0}",
                                       ItemTypeEnum(GetRechargeItemType()));
    _needs.Pets.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _needs.Pets.Recharge(pet).WithoutValue(); })
        .Then(this, [this] { Leave(); })
        .Catch(this, [this](const std::exception_ptr& error) { _needs.Notices.ShowReason(error); });
}

void PetBaseRechargeViewModel::OnRechargeFreePressed() {
    if (!GetIsWaking()) WatchOnce([this] { return Watch(); });
}

Promise<> PetBaseRechargeViewModel::Watch() {
    return FindReadyAd(_needs.Ads, _needs.Notices, this)
        .Then(this, [this] { return _needs.Pets.GetEquippedPet(); })
        .Then(this, [this](PetTypeEnum pet) { return _needs.Pets.FreeRecharge(pet).WithoutValue(); })
        .Then(this, [this] { Leave(); })
        .Catch(this, [](const UserCanceledException&) {})
        .Catch(this, [](const AdClosedException&) {})
        .Catch(this,
               [this](const std::exception&) { _needs.Notices.Show("AdFailed", "Failed to show ad."); });
}

void PetBaseRechargeViewModel::Leave() {
    if (_needs.Navigator.IsOn("PetRecharge")) _needs.Navigator.Home();
}

void PetBaseRechargeViewModel::OnCloseButtonPressed() { _needs.Navigator.Back(); }

} // namespace Palvo

#include "moc_PetBaseRechargeViewModel.cpp"
