#pragma once

#include "modules/base/buildings/kinds/BuildingWithRadiusController.h"

namespace Palvo {

// Burns while the player has paid for its special defence.
class ScorchTowerBuildingController final : public BuildingWithRadiusController {
public:
    using BuildingWithRadiusController::BuildingWithRadiusController;
    void OnBuildingSelected() override;

protected:
    void Update() override;
};

} // namespace Palvo
