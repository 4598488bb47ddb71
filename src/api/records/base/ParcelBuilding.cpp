#include "api/records/base/ParcelBuilding.h"

#include "foundation/PalvoTime.h"

#include <algorithm>
#include <cmath>

namespace Palvo::Api::Poco {

uint64_t ParcelBuilding::NewBaseBuildingId() {
    static uint64_t last = 0;
    return ++last;
}

void ParcelBuilding::SetGridPos(Vector2 cell) {
    LotId = uint32_t(int32_t(std::nearbyint(cell.X * 32 + cell.Y)));
}

bool ParcelBuilding::IsMaxLevel() const {
    if (!BuildingLevel._isMaxLevel)
        BuildingLevel._isMaxLevel = std::all_of(BuildingHp.begin(), BuildingHp.end(),
                                                [&](const auto& hp) { return hp.first <= BuildingLevel; });
    return *BuildingLevel._isMaxLevel;
}

bool ParcelBuilding::IsDoneBuilding() const { return BuildingAvailableAt <= PalvoTime::UtcNow(); }

ResourceItemTypeEnum ParcelBuilding::GetProductionResourceItemType(ParcelBuildingTypeEnum buildingType) {
    switch (buildingType) {
    case ParcelBuildingTypeEnum::CenterTower:
        return ResourceItemTypeEnum::Gold;
    case ParcelBuildingTypeEnum::LumberMill:
        return ResourceItemTypeEnum::Wood;
    case ParcelBuildingTypeEnum::StoneQuarry:
        return ResourceItemTypeEnum::Stone;
    default:
        return ResourceItemTypeEnum::None;
    }
}

AdTypeEnum ParcelBuilding::GetProductionResourceAdBoostType(ParcelBuildingTypeEnum buildingType) {
    switch (buildingType) {
    case ParcelBuildingTypeEnum::CenterTower:
        return AdTypeEnum::BoostTaxProduction;
    case ParcelBuildingTypeEnum::LumberMill:
        return AdTypeEnum::BoostWoodProduction;
    case ParcelBuildingTypeEnum::StoneQuarry:
        return AdTypeEnum::BoostStoneProduction;
    default:
        return AdTypeEnum::None;
    }
}

Ref<BuildingModel> ParcelBuildingTypeEntry::RetrieveBuildingModel(int32_t level,
                                                                  BuildingSkinEnum parcelBuildingSkin) const {
    if (BuildingModelsByLevel.IsEmpty()) return nullptr;
    const auto [lowest, highest] =
        std::minmax_element(BuildingModelsByLevel.begin(), BuildingModelsByLevel.end(),
                            [](const auto& a, const auto& b) { return a.first < b.first; });
    const int32_t row = level > highest->first ? highest->first : std::max(level - 1, lowest->first);
    const auto* models = BuildingModelsByLevel.Find(row);
    if (!models) return nullptr;
    const Ref<BuildingModel>* model = models->Find(parcelBuildingSkin);
    if (!model) model = models->Find(BuildingSkinEnum::Default);
    return model ? *model : nullptr;
}

} // namespace Palvo::Api::Poco
