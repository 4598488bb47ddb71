#include "modules/base/buildings/kinds/TrainingGroundBuildingController.h"

#include "modules/base/contracts/IBuildingCompanions.h"

namespace Palvo {

void TrainingGroundBuildingController::SetupResourceCollectionBubble() {
    if (IBuildingBubble* bubble = Bubble()) bubble->Setup(ParcelBuilding());
}

void TrainingGroundBuildingController::UpgradeCompleteEffect() {
    DefaultBaseBuildingController::UpgradeCompleteEffect();
    SetupResourceCollectionBubble();
}

} // namespace Palvo
