#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "core/DateTime.h"
#include "core/Enumeration.h"
#include "core/OrderedMap.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Mobile::inline Pets {
ENUMERATION(PetTypeEnum, PetAlpha = 27) // the number of the troop and of the item
}

namespace Palvo::inline Api::inline Poco {

// A pet as the inventory knows it, with its figures at its level.
struct PetStatus {
    PetTypeEnum PetType{};
    uint32_t CurrentLevel = 0;
    int32_t Hp = 0;
    float Damage = 0;  // of one hit
    DateTime ActiveAt; // when it wakes
    DateTime FetchCompletesAt;
    bool IsFetchRewardPending = false;
    OrderedMap<InventoryItemTypeEnum, int32_t> ItemsFed;
    std::vector<InventoryItem> UnlockItemCost;
    std::vector<InventoryItem> UpgradeRequiredItems; // for this level
    std::vector<InventoryItem> RechargeItemCost;
    TimeSpan FetchDuration;
    TimeSpan RechargeDuration;
};

} // namespace Palvo::inline Api::inline Poco
