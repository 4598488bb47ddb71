#include "modules/base/buildings/kinds/ResourceBuildingController.h"

#include "api/records/base/ParcelBase.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/buildings/fill/FillLevel.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IPlayerProduction.h"

namespace Palvo {

void ResourceProductionBuildingController::Setup() {
    DefaultBaseBuildingController::Setup();
    SetupResources();
}

void ResourceProductionBuildingController::SetupResources() {
    if (!Model()) return;
    if (auto* display = Model()->FindBelow<IResourceBuildingController>(Including::Inactive))
        display->SetupResources();
}

void ResourceProductionBuildingController::UpgradeCompleteEffect() {
    const ResourceItemTypeEnum produced = Record().GetProductionResourceItemType();
    const Ref<IBase> base = _services.BaseProvider.LoadedBase();
    if (base && produced != ResourceItemTypeEnum::None) {
        int32_t sum = 0;
        for (const auto& [cell, building] : base->ParcelBuildings) {
            if (building->ParcelBuildingType != Record().ParcelBuildingType) continue;
            // One that is being built still counts with its old level, if it has one.
            const uint32_t level = building->BuildingLevel - !building->IsDoneBuilding();
            if (const Resource* rate = building->ResourceProduction.Find(level))
                sum += rate->ResourceValue;
        }
        _services.Production.UpdateProductionRate(produced, sum);
    }
    DefaultBaseBuildingController::UpgradeCompleteEffect();
}

void ResourceBuildingController::UpdateModel() {
    const Palvo::SceneObject* before = Model();
    ResourceProductionBuildingController::UpdateModel();
    if (Model() != before) SetupResources();
}

} // namespace Palvo
