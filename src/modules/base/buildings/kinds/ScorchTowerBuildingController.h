#pragma once

#include "modules/base/buildings/kinds/BuildingWithRadiusController.h"

namespace Palvo {

// Burns while the player has paid for its special defence.
class ScorchTowerBuildingController final : public BuildingWithRadiusController {
public:
    ScorchTowerBuildingController(const Ref<Api::Poco::ParcelBuilding>& parcelBuilding,
                                  BuildingServices& services);
    void OnBuildingSelected() override;

protected:
    void Update() override;
};

} // namespace Palvo
