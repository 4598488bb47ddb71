#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "protocol/enumerations/Army.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {

// The figures of one kind of troop at one level, which is the key under which they are kept.
struct TroopUnit {
    TroopTypeEnum TroopType{};
    float Speed = 0;
    float Range = 0;
    float Damage = 0; // of one hit
    int32_t Hp = 0;
    float HitSpeed = 0;
    PreferredTargetEnum PreferredTarget{};
    AttackTypeEnum AttackType{};
    bool IsMercenary = false;
    float DamageDelay = 0; // from the hit to its damage
    int32_t ArmySpace = 0;
    int32_t RangedUnitMoveFowardChanceModifier = 0;
    int32_t TargetDeathExtraWaitTimeMinMilliseconds = 0;
    int32_t TargetDeathExtraWaitTimeMaxMilliseconds = 0;
    std::vector<DamageClassTypeEnum> DamageClassTypes;
    float DoTSpeed = 0;
    float DoTLength = 0;
    float AoERange = 0;
    float FreezeDuration = 0;
    std::vector<Resource> BarracksCost; // of training one
    // Of the upgrade to this level.
    std::vector<Resource> UpgradeCost;
    int32_t CardsRequiredForUpgrade = 0;
    std::vector<InventoryItem> UpgradeRequiredItems;
    // Of pets.
    std::vector<InventoryItem> UnlockItemCost;
    std::vector<InventoryItem> RechargeItemCost;
    TimeSpan FetchDuration;
    TimeSpan RechargeDuration;
    OrderedMap<uint32_t, TimeSpan> BarracksWaitTime; // of training one, by number of barracks

    TimeSpan GetBarracksWaitTime(uint32_t barracksAmount) const;
};

// The figures of every kind of troop at each level.
using TroopStatsTable = OrderedMap<TroopTypeEnum, OrderedMap<uint32_t, TroopUnit>>;

} // namespace Palvo::inline Api::inline Poco
