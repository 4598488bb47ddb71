#pragma once

#include "modules/base/buildings/kinds/BuildingWithRadiusController.h"

namespace Palvo {

// Its weapon looks around.
class TurretBuildingController final : public BuildingWithRadiusController {
public:
    using BuildingWithRadiusController::BuildingWithRadiusController;
    void UpdateModel() override;

protected:
    void Update() override;

private:
    SceneRef<Palvo::SceneObject> _yawRotationMarker;
    float _animationRotationSpeed = 50; // degrees a second
    float _yaw = 0;
};

} // namespace Palvo
