#include "modules/base/buildings/kinds/TurretBuildingController.h"

#include "engine/scene/Scene.h"
#include "world/ModelAnimator.h"

#include <cmath>

namespace Palvo {

void TurretBuildingController::UpdateModel() {
    BuildingWithRadiusController::UpdateModel();
    if (!Model()) return;
    _yawRotationMarker = Model()->Child("YawRotationMarker");
    const ModelAnimator* animator = Animator();
    _animationRotationSpeed = animator ? animator->GetFloat("RotationSpeed", 50) : 50;
}

void TurretBuildingController::Update() {
    if (_yawRotationMarker && !Construction().IsUnderWay()) {
        const ModelAnimator* animator = Animator(); // knows how fast a battle goes on
        const float seconds = Object().OwnScene().Loop().DeltaTime() * (animator ? animator->Speed() : 1);
        _yaw = std::fmod(_yaw + _animationRotationSpeed * seconds, 360.f);
        _yawRotationMarker->SetLocalRotation(QQuaternion::fromEulerAngles(0, _yaw, 0));
    }
    BuildingWithRadiusController::Update();
}

} // namespace Palvo
