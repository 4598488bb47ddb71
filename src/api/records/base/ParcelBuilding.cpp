/*
 * Works out facts about a building from its stored figures: its lot, whether it is finished or at
 * its highest level, what it produces and which model shows it. The answer about the highest level
 * is remembered inside BuildingLevel, so BuildingHp has to be filled before the first question.
 * Models are looked up by level less one, with fallbacks for level and skin.
 */
#include "api/records/base/ParcelBuilding.h"

#include "foundation/PalvoTime.h"

#include <algorithm>
#include <cmath>

namespace Palvo::inline Api::inline Poco {

uint64_t ParcelBuilding::NewBaseBuildingId() {
    static uint64_t last = 0;
    return ++last;
}

void ParcelBuilding::SetGridPos(Vector2 cell) {
    // The cell (3, 5) gives 3 * 32 + 5 = 101, which GridPos splits back into 3 and 5.
    LotId = uint32_t(int32_t(std::nearbyint(cell.X * 32 + cell.Y)));
}

bool ParcelBuilding::IsMaxLevel() const {
    // Assigning a number to BuildingLevel replaces the whole Level and so drops the remembered
    // answer. With no BuildingHp entries the answer is true.
    if (!BuildingLevel._isMaxLevel)
        BuildingLevel._isMaxLevel = std::all_of(BuildingHp.begin(), BuildingHp.end(),
                                                [&](const auto& hp) { return hp.first <= BuildingLevel; });
    return *BuildingLevel._isMaxLevel;
}

bool ParcelBuilding::IsDoneBuilding() const { return BuildingAvailableAt <= PalvoTime::UtcNow(); }

namespace {

struct Production {
    ParcelBuildingTypeEnum Building{};
    ResourceItemTypeEnum Resource{};
    AdTypeEnum Boost{}; // makes it produce more
};

Production ProductionOf(ParcelBuildingTypeEnum building) {
    using Type = ParcelBuildingTypeEnum;
    for (const Production& one : {
             Production{Type::CenterTower, ResourceItemTypeEnum::Gold, AdTypeEnum::BoostTaxProduction},
             {Type::LumberMill, ResourceItemTypeEnum::Wood, AdTypeEnum::BoostWoodProduction},
             {Type::StoneQuarry, ResourceItemTypeEnum::Stone, AdTypeEnum::BoostStoneProduction},
         })
        if (one.Building == building) return one;
    return {};
}

} // namespace

ResourceItemTypeEnum ParcelBuilding::GetProductionResourceItemType(ParcelBuildingTypeEnum buildingType) {
    return ProductionOf(buildingType).Resource;
}

AdTypeEnum ParcelBuilding::GetProductionResourceAdBoostType(ParcelBuildingTypeEnum buildingType) {
    return ProductionOf(buildingType).Boost;
}

Ref<BuildingModel> ParcelBuildingTypeEntry::RetrieveBuildingModel(int32_t level,
                                                                  BuildingSkinEnum parcelBuildingSkin) const {
    if (BuildingModelsByLevel.IsEmpty()) return nullptr;
    const auto [lowest, highest] =
        std::minmax_element(BuildingModelsByLevel.begin(), BuildingModelsByLevel.end(),
                            [](const auto& a, const auto& b) { return a.first < b.first; });
    // With keys 0 to 4, level 3 reads row 2, level 0 reads row 0 and level 9 reads row 4. A gap
    // between the keys gives no model.
    const int32_t row = level > highest->first ? highest->first : std::max(level - 1, lowest->first);
    const auto* models = BuildingModelsByLevel.Find(row);
    if (!models) return nullptr;
    const Ref<BuildingModel>* model = models->Find(parcelBuildingSkin);
    if (!model) model = models->Find(BuildingSkinEnum::Default);
    return model ? *model : nullptr;
}

} // namespace Palvo::inline Api::inline Poco
