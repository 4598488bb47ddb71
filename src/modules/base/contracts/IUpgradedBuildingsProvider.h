#pragma once

#include "core/Ref.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuildingTypeEntry;
}

namespace Palvo {

// One thing that a level of the great hall brings. Exactly one of the three flags is set.
struct UnlockedUpgradeBuilding {
    Ref<ParcelBuildingTypeEntry> BuildingType;
    uint32_t BuildingLevel = 1;
    bool IsNewBuilding = false;
    bool IsBuildingUpgrade = false;
    bool IsBuildingCapacityIncrease = false; // by AdditionalBuildings
    int32_t AdditionalBuildings = 0;
};

class IUpgradedBuildingsProvider {
public:
    virtual ~IUpgradedBuildingsProvider() = default;
    // Of the great hall's level, or of one so many levels ahead.
    virtual std::vector<UnlockedUpgradeBuilding> SetUnlockedBuildings(int32_t levelsToLookAhead) = 0;
};

} // namespace Palvo
