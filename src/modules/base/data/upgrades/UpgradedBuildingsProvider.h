#pragma once

#include "modules/base/contracts/IUpgradedBuildingsProvider.h"

namespace Palvo {

class IBaseProvider;
class IBuildingTypeProvider;

class UpgradedBuildingsProvider final : public IUpgradedBuildingsProvider {
public:
    UpgradedBuildingsProvider(IBuildingTypeProvider& buildingTypeProvider, IBaseProvider& baseProvider)
        : _buildingTypeProvider(buildingTypeProvider), _baseProvider(baseProvider) {}

    std::vector<UnlockedUpgradeBuilding> SetUnlockedBuildings(int32_t levelsToLookAhead) override;

private:
    IBuildingTypeProvider& _buildingTypeProvider;
    IBaseProvider& _baseProvider;
};

} // namespace Palvo
