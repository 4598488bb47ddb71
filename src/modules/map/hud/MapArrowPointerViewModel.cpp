#include "modules/map/hud/MapArrowPointerViewModel.h"

#include "engine/scene/SceneObject.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/entities/MapBuilding.h"

namespace Palvo {

void MapArrowPointerViewModel::PointAt(SceneObject& target) {
    _target = target;
    SetIsActive(true);
    LateUpdate();
}

void MapArrowPointerViewModel::LateUpdate() {
    constexpr float distanceToHideArrow = 20;
    if (!GetIsActive()) return;
    if (!_target || !_target->IsActiveInHierarchy()) return SetIsActive(false);
    const auto* building = _target->FindBelow<MapBuilding>();
    Object().SetPosition(_target->Position() + QVector3D(0, building ? building->Height() : 0, 0));
    SetShouldShow(Object().Position().distanceToPoint(_camera.Object().Position()) >= distanceToHideArrow);
}

} // namespace Palvo

#include "moc_MapArrowPointerViewModel.cpp"
