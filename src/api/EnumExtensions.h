#pragma once

#include "api/records/base/BaseInfo.h"
#include "api/records/inventory/ItemTypes.h"
#include "core/Enumeration.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <string>
#include <vector>

// How the kinds of the protocol, of the records and of the screens answer to each other. Whatever has no
// counterpart gets the fallback that is named.
namespace Palvo {

// The rows of the lists that describe a building.
ENUMERATION(StatTypeEnum, HitPoints = 0, Range = 1, DamagePerShot = 2, TimePerShot = 3, SplashRadius = 4,
            GoldCapacity = 5, WoodCapacity = 6, StoneCapacity = 7, ScholarCapacity = 8, CitizenCapacity = 9,
            TroopCapacity = 10, TroopLevelMax = 11, ProductionRate_Gold = 12, ProductionRate_Wood = 13,
            ProductionRate_Stone = 14, ResourcePerCharge_Firewood = 15)

namespace BaseInfoEntryIntentEnumExtensions {
BattleOrginTypeEnum ToBattleOriginType(EntryIntentEnum entryIntent); // Map
}

namespace StatTypeEnumExtensions {
ResourceItemTypeEnum MapToResourceItemTypeEnum(StatTypeEnum statType); // None
}

namespace InventoryItemTypeEnumExtensions {
OutpostTierLevelEnum ToOutpostTierLevel(InventoryItemTypeEnum inventoryItemType); // None
}

namespace OutpostTierLevelEnumExtensions {
InventoryItemTypeEnum ToInventoryItemType(OutpostTierLevelEnum outpostTierLevel); // None
}

namespace ItemTypeEnumExtensions {
StatTypeEnum ToStatType(ItemTypeEnum itemType);                  // HitPoints
StatTypeEnum ConvertToProductionStatType(ItemTypeEnum itemType); // ProductionRate_Gold
// The resource that a boost raises.
ResourceItemTypeEnum MapToBoostedResourceItemTypeEnum(ItemTypeEnum boostSourceType,
                                                      ResourceItemTypeEnum defaultResourceItemType);
} // namespace ItemTypeEnumExtensions

namespace ResourceItemTypeEnumExtensions {
std::vector<AdTypeEnum> MapToAdTypeEnums(ResourceItemTypeEnum resourceType); // the ads that boost it
StatTypeEnum MapToProductionStatTypeEnum(ResourceItemTypeEnum resourceType); // ScholarCapacity
StatTypeEnum MapToCapacityStatTypeEnum(ResourceItemTypeEnum resourceType);   // ScholarCapacity
} // namespace ResourceItemTypeEnumExtensions

namespace ParcelBuildingTypeEnumExtensions {
std::string ToFriendlyString(ParcelBuildingTypeEnum parcelBuildingType); // in English
}

} // namespace Palvo
