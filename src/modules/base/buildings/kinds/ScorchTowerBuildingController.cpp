#include "modules/base/buildings/kinds/ScorchTowerBuildingController.h"

#include "foundation/PalvoTime.h"
#include "modules/base/buildings/BuildingCompanions.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "world/ModelAnimator.h"

namespace Palvo {

void ScorchTowerBuildingController::OnBuildingSelected() {
    BuildingWithRadiusController::OnBuildingSelected();
    if (ParcelBuilding()) _services.Companions->OnScorchTowerSelected(ParcelBuilding());
}

void ScorchTowerBuildingController::Update() {
    BuildingWithRadiusController::Update();
    if (ModelAnimator* animator = ParcelBuilding() ? Animator() : nullptr)
        animator->SetBool("TowerActive", Record().SpecialDefenseEndAt > PalvoTime::UtcNow());
}

} // namespace Palvo
