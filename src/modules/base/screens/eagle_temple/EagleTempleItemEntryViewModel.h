#pragma once

#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Items.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct InventoryItem;
}

namespace Palvo {

// A kind of item, and how many of it the player wants to give away.
class EagleTempleItemEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ItemType, 0) // an ItemTypeEnum
    QUIET_PROPERTY(int, InventoryCount, 0)
    QUIET_PROPERTY(int, SelectedCount, 0)
public:
    explicit EagleTempleItemEntryViewModel(ItemTypeEnum type) { SetItemType(int(type)); }

    Q_INVOKABLE void OnAddButtonClicked();
    Q_INVOKABLE void OnMinusButtonClicked();
    void Update(const std::vector<InventoryItem>& owned);
    void GiveSelected();
};

} // namespace Palvo
