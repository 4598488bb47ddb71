#pragma once

#include "core/Owned.h"
#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Items.h"

namespace Palvo {

class ICountLerpController;

// An amount of gold, wood or stone that counts to its new value.
class ResourceCellViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, ResourceType, int(ItemTypeEnum::Gold))
    OWN_PROPERTY(int, ResourceMax, 0)
    OWN_PROPERTY(int, Quantity, 0) // never shows less than 0
    COMPUTED(float, PercentFull)
public:
    ResourceCellViewModel(ItemTypeEnum resourceType, ICountLerpController& countLerpController);

private:
    ICountLerpController& _countLerpController;
    int _wantedQuantity = 0;
    Scope _count;
};

// What one side of a battle has.
class ResourceCellsSubViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Username, "Unknown")
    PROPERTY(Palvo::ResourceCellViewModel*, Gold)
    PROPERTY(Palvo::ResourceCellViewModel*, Wood)
    PROPERTY(Palvo::ResourceCellViewModel*, Stone)
public:
    explicit ResourceCellsSubViewModel(ICountLerpController& countLerpController);

    // None for any other kind.
    ResourceCellViewModel* Find(ItemTypeEnum resourceType);
    void Set(ItemTypeEnum resourceType, int max, int quantity);
    void Clear();

private:
    Owned<ResourceCellViewModel> _gold, _wood, _stone;
};

} // namespace Palvo
