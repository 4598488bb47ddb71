#include "modules/base/screens/eagle_temple/EagleTempleItemEntryViewModel.h"

#include "api/records/inventory/InventoryItem.h"
#include "foundation/AttributionEvents.h"
#include "stores/Lists.h"

#include <algorithm>

namespace Palvo {

void EagleTempleItemEntryViewModel::OnAddButtonClicked() {
    if (GetSelectedCount() >= GetInventoryCount()) return;
    SetSelectedCount(GetSelectedCount() + 1);
    AttributionEvents::Log("EagleTempleItemAdded");
}

void EagleTempleItemEntryViewModel::OnMinusButtonClicked() {
    if (GetSelectedCount() <= 0) return;
    SetSelectedCount(GetSelectedCount() - 1);
    AttributionEvents::Log("EagleTempleItemRemoved");
}

void EagleTempleItemEntryViewModel::Update(const std::vector<InventoryItem>& owned) {
    const InventoryItem* item = FindBy(owned, &InventoryItem::ItemType, InventoryItemTypeEnum(GetItemType()));
    SetInventoryCount(item ? int(item->Count) : 0);
    SetSelectedCount(std::min(GetSelectedCount(), GetInventoryCount()));
}

void EagleTempleItemEntryViewModel::GiveSelected() {
    SetInventoryCount(GetInventoryCount() - GetSelectedCount());
    SetSelectedCount(0);
}

} // namespace Palvo

#include "moc_EagleTempleItemEntryViewModel.cpp"
