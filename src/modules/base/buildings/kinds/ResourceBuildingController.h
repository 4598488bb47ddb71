#pragma once

#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo {

// A building that shows how much it holds. When a new level produces more, it tells what all of its kind give
// together.
class ResourceProductionBuildingController : public DefaultBaseBuildingController {
public:
    using DefaultBaseBuildingController::DefaultBaseBuildingController;

protected:
    void Setup() override;
    void UpgradeCompleteEffect() override;
    void SetupResources();
};

class ResourceBuildingController final : public ResourceProductionBuildingController {
public:
    using ResourceProductionBuildingController::ResourceProductionBuildingController;
    void UpdateModel() override;

protected:
    bool IsRemovedWithoutType() const override { return true; }
};

} // namespace Palvo
