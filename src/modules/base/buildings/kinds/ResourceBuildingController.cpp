#include "modules/base/buildings/kinds/ResourceBuildingController.h"

#include "modules/base/buildings/fill/FillLevel.h"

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

void ResourceBuildingController::UpdateModel() {
    const Palvo::SceneObject* before = Model();
    ResourceProductionBuildingController::UpdateModel();
    if (Model() != before) SetupResources();
}

} // namespace Palvo
