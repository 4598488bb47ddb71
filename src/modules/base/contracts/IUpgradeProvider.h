#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

// Fills the information and the upgrade screen for the chosen building or row of walls, and upgrades it.
class IUpgradeProvider {
public:
    virtual ~IUpgradeProvider() = default;

    virtual Ref<ParcelBuilding> BuildingToUpgrade() = 0; // empty while a row of walls is chosen
    virtual void SetBuildingToUpgrade(const Ref<ParcelBuilding>& building) = 0;
    virtual void UpgradeBuilding() = 0;
    virtual void Setup() = 0;
    virtual Promise<> Setup(const std::vector<Ref<ParcelBuilding>>& upgradeBuildings) = 0; // a row of walls

    // While no builder is free, the player may first speed up the building that is under construction, and
    // come back to the chosen one.
    virtual void SetupBuildingToUpgrade() = 0;
    virtual void StartUpgradeOnPreviousBuilding() = 0;
    virtual void ResetUpgradingBuildings() = 0;
};

} // namespace Palvo
