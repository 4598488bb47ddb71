#include "modules/base/screens/upgrade/UpgradeRequirementViewModel.h"

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/Log.h"
#include "stores/Lists.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

UpgradeRequirementViewModel::UpgradeRequirementViewModel(ItemTypeEnum type, uint32_t requiredAmount,
                                                         IPlayerInventory& playerInventory) {
    SetResourceType(int(type));
    SetRequiredAmount(requiredAmount);
    const auto resource = ResourceItemTypeEnum(type);
    const auto item = InventoryItemTypeEnum(type);
    if (IsDefined(resource)) {
        playerInventory.OnResourceItemsChanged.Subscribe(
            this, [this, resource](const std::vector<Resource>& resources) {
                if (const Resource* found = FindBy(resources, &Resource::ResourceType, resource))
                    SetCurrentAmount(uint(found->ResourceValue));
            });
        playerInventory.GetResourceItem(resource)
            .Then(this, [this](const Resource& owned) { SetCurrentAmount(uint(owned.ResourceValue)); })
            .Catch(this, [](const std::exception&) {}); // the player has none
    } else if (IsDefined(item)) {
        playerInventory.OnInventoryItemsChanged.Subscribe(
            this, [this, item](const std::vector<InventoryItem>& items) {
                if (const InventoryItem* found = FindBy(items, &InventoryItem::ItemType, item))
                    SetCurrentAmount(found->Count);
            });
        playerInventory.GetInventoryItem(item)
            .Then(this, [this](const InventoryItem& owned) { SetCurrentAmount(owned.Count); })
            .Catch(this, [](const std::exception&) {});
    } else {
        Log::Exception("Unexpected Requirement Item has no player inventory change event",
                       "UpgradeRequirementViewModel.ResourceType");
    }
}

void UpgradeRequirementViewModel::SetCurrentAmount(const uint& value) {
    if (_valueCurrentAmount == value) return;
    _valueCurrentAmount = value;
    for (const char* name : {"CurrentAmount", "MeetsRequirement"}) OnPropertyChanged(name);
}

bool UpgradeRequirementViewModel::GetMeetsRequirement() const {
    return GetCurrentAmount() >= GetRequiredAmount();
}

} // namespace Palvo

#include "moc_UpgradeRequirementViewModel.cpp"
