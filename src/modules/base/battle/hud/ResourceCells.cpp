#include "modules/base/battle/hud/ResourceCells.h"

#include "ui/contracts/ICountLerpController.h"

#include <algorithm>

namespace Palvo {

ResourceCellViewModel::ResourceCellViewModel(ItemTypeEnum resourceType,
                                             ICountLerpController& countLerpController)
    : _countLerpController(countLerpController) {
    SetResourceType(int(resourceType));
}

void ResourceCellViewModel::SetResourceMax(const int& value) {
    _valueResourceMax = value;
    OnPropertyChanged("ResourceMax");
    OnPropertyChanged("PercentFull");
}

void ResourceCellViewModel::SetQuantity(const int& value) {
    if (value == _wantedQuantity) return;
    _wantedQuantity = value;
    _count.Renew();
    const auto show = [this](int32_t quantity) {
        _valueQuantity = quantity;
        OnPropertyChanged("Quantity");
        OnPropertyChanged("PercentFull");
    };
    _countLerpController.CountTo(&_count, show, _valueQuantity, std::max(value, 0), 0.5f);
}

float ResourceCellViewModel::GetPercentFull() const {
    return _valueQuantity < _valueResourceMax ? float(_valueQuantity) / float(_valueResourceMax) : 1;
}

ResourceCellsSubViewModel::ResourceCellsSubViewModel(ICountLerpController& countLerpController)
    : _gold(MakeOwned<ResourceCellViewModel>(ItemTypeEnum::Gold, countLerpController)),
      _wood(MakeOwned<ResourceCellViewModel>(ItemTypeEnum::Wood, countLerpController)),
      _stone(MakeOwned<ResourceCellViewModel>(ItemTypeEnum::Stone, countLerpController)) {
    SetGold(_gold.get());
    SetWood(_wood.get());
    SetStone(_stone.get());
}

ResourceCellViewModel* ResourceCellsSubViewModel::Find(ItemTypeEnum resourceType) {
    for (ResourceCellViewModel* cell : {_gold.get(), _wood.get(), _stone.get()})
        if (cell->GetResourceType() == int(resourceType)) return cell;
    return nullptr;
}

void ResourceCellsSubViewModel::Set(ItemTypeEnum resourceType, int max, int quantity) {
    ResourceCellViewModel* cell = Find(resourceType);
    if (!cell) return;
    cell->SetResourceMax(max);
    cell->SetQuantity(quantity);
}

void ResourceCellsSubViewModel::Clear() {
    for (ResourceCellViewModel* cell : {_gold.get(), _wood.get(), _stone.get()})
        Set(ItemTypeEnum(cell->GetResourceType()), 0, 0);
}

} // namespace Palvo

#include "moc_ResourceCells.cpp"
