#include "modules/map/hud/MapArrowPointerViewModel.h"

#include "engine/scene/SceneObject.h"
#include "modules/map/camera/MapCamera.h"

namespace Palvo {
namespace {

constexpr float distanceToHideArrow = 20;
constexpr float aboveGround = 8; // over the lid of a chest

} // namespace

void MapArrowPointerViewModel::SetTarget(SceneObject& newTarget) { _target = newTarget; }

void MapArrowPointerViewModel::LateUpdate() {
    if (!GetIsActive()) return;
    if (!_target || !_target->IsActiveInHierarchy()) return SetIsActive(false);
    Object().SetPosition(_target->Position() + QVector3D(0, aboveGround, 0));
    SetShouldShow((Object().Position() - _mapCamera.Object().Position()).length() >= distanceToHideArrow);
}

void MapArrowPointerViewModel::OnDisable() {
    WorldOverlayViewModel::OnDisable();
    SetIsActive(false);
}

} // namespace Palvo

#include "moc_MapArrowPointerViewModel.cpp"
