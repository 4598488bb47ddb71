#pragma once

#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo {

class RadiusController;

// A building that defends: while it is selected, rings on the ground show how far it reaches, and what is too
// near for it.
class BuildingWithRadiusController : public DefaultBaseBuildingController {
public:
    using DefaultBaseBuildingController::DefaultBaseBuildingController;

    void OnBuildingSelected() override;
    void OnBuildingUnselected() override;
    void UpdateModel() override;

protected:
    void OnBaseViewState(BaseViewState state) override;

private:
    struct Ring {
        ByLevel<float> ParcelBuilding::*Range;
        const char* Template;
        SceneRef<RadiusController> Shown;
    };
    float ScaleRange(const Ring& ring) const;
    void HideRadiusRings();

    Ring _rings[2] = {{&ParcelBuilding::DefenseTargetRange, "DefenseTargetRadius"},
                      {&ParcelBuilding::DefenseInnerRadius, "DefenseInnerRadius"}};
};

} // namespace Palvo
