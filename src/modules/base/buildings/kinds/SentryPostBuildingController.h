#pragma once

#include "modules/base/buildings/kinds/BuildingWithRadiusController.h"

namespace Palvo {

// Its guards stand still until a battle begins.
class SentryPostBuildingController final : public BuildingWithRadiusController {
public:
    using BuildingWithRadiusController::BuildingWithRadiusController;
    void UpdateModel() override;

protected:
    void OnBaseViewState(BaseViewState state) override;
};

} // namespace Palvo
