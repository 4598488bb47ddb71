#pragma once

#include "api/records/inventory/ItemTypes.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>

namespace Palvo::inline Api::inline Poco {

// Items of one kind that the player owns, or that something costs or gives.
struct InventoryItem {
    InventoryItemTypeEnum ItemType{};
    uint32_t Count = 0;
    uint32_t CurrentLevel = 0;
    bool IsEquipped = false;
    // Of pets.
    DateTime ActiveAt;
    DateTime FetchCompleteAt;
    bool IsFetchRewardPending = false;
    OrderedMap<ItemTypeEnum, int32_t> ItemsFed;

    bool IsMoney() const {
        return ItemType == InventoryItemTypeEnum::Dollar ||
               ItemType == InventoryItemTypeEnum::GenericGiftCard ||
               ItemType == InventoryItemTypeEnum::AmazonGiftCard;
    }
};

} // namespace Palvo::inline Api::inline Poco
