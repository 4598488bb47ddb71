#include "modules/base/data/upgrades/UpgradedBuildingsProvider.h"

#include "api/records/base/ParcelBuilding.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"

#include <algorithm>

namespace Palvo {
namespace {

// That the hall has, or will have; one more than the highest stands for everything beyond.
uint32_t LevelOfGreatHall(const IBase& base, int32_t levelsToLookAhead) {
    const Ref<ParcelBuilding> hall = FindBuilding(base, ParcelBuildingTypeEnum::CenterTower);
    if (!hall) return 0;
    uint32_t highest = 0;
    for (const auto& [level, time] : hall->BuildWaitTime) highest = std::max(highest, level);
    return std::min(hall->BuildingLevel + uint32_t(levelsToLookAhead), highest + 1);
}

} // namespace

std::vector<UnlockedUpgradeBuilding>
UpgradedBuildingsProvider::SetUnlockedBuildings(int32_t levelsToLookAhead) {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    const uint32_t greatHallLevel = base ? LevelOfGreatHall(*base, levelsToLookAhead) : 0;
    std::vector<UnlockedUpgradeBuilding> unlocked;
    if (greatHallLevel == 0) return unlocked;
    for (const Ref<ParcelBuildingTypeEntry>& kind : _buildingTypeProvider.BuildingTypes()) {
        const auto& required = kind->SampleBuilding->UpgradeGHLevelRequired;
        const auto level =
            std::ranges::find(required, greatHallLevel, [](const auto& pair) { return pair.second; });
        if (level != required.end()) {
            UnlockedUpgradeBuilding building{kind, level->first};
            building.IsNewBuilding = level->first == 1;
            building.IsBuildingUpgrade = !building.IsNewBuilding;
            unlocked.push_back(building);
            if (level->first <= 1) continue; // that says it all
        }
        const uint32_t* before = kind->MaxBuildingCount.Find(greatHallLevel - 1);
        const uint32_t* after = kind->MaxBuildingCount.Find(greatHallLevel);
        const int32_t additional = after ? int32_t(*after) - int32_t(before ? *before : 0) : 0;
        if (additional <= 0) continue;
        UnlockedUpgradeBuilding building{kind};
        building.IsBuildingCapacityIncrease = true;
        building.AdditionalBuildings = additional;
        unlocked.push_back(building);
    }
    return unlocked;
}

} // namespace Palvo
