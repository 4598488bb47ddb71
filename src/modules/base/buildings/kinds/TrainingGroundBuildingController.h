#pragma once

#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo {

// A building with a bubble that tells of research, from its placing on.
class TrainingGroundBuildingController final : public DefaultBaseBuildingController {
public:
    using DefaultBaseBuildingController::DefaultBaseBuildingController;

protected:
    void SetupResourceCollectionBubble() override;
    void UpgradeCompleteEffect() override;
};
using CharmoryBuildingController = TrainingGroundBuildingController;

} // namespace Palvo
