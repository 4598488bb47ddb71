#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

// One of the things that an offer holds.
class SpecialOfferEntryViewModel final : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(int ItemType MEMBER _itemType CONSTANT)
    Q_PROPERTY(int Count MEMBER _count CONSTANT) // 0 where there is nothing to count
    Q_PROPERTY(int Skin MEMBER _skin CONSTANT)   // a BuildingSkinEnum, or -1 for an item
public:
    SpecialOfferEntryViewModel(int itemType, int count, int skin = -1)
        : _itemType(itemType), _count(count), _skin(skin) {}

private:
    int _itemType, _count, _skin;
};

} // namespace Palvo
