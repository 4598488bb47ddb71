#include "modules/base/overlays/BuildingUpgradeIndicatorViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/buildings/UpgradeAffordability.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseViewer.h"

#include <cmath>

namespace Palvo {
namespace {

constexpr float heightOffsetPerBuildingTile = 4; // in units of the scene
constexpr float heightOfSign = 6;

} // namespace

BuildingUpgradeIndicatorViewModel::BuildingUpgradeIndicatorViewModel(
    WorldOverlays& overlays, ToggleResourceBubbleSignal& toggleResourceBubbleSignal,
    UpgradeAffordability& affordability, IBaseViewer& baseViewer)
    : WorldOverlayViewModel(overlays), _affordability(affordability), _baseViewer(baseViewer) {
    toggleResourceBubbleSignal.Subscribe(this, &BuildingUpgradeIndicatorViewModel::PlayToggleAnimation);
    affordability.OnChange(this, "BuildingUpgradeIndicatorViewModel", [this] { DetermineCanAfford(); });
}

void BuildingUpgradeIndicatorViewModel::Setup(const Ref<Poco::ParcelBuilding>& building) {
    _building = building;
    const float diagonal = std::sqrt(2.f) * float(building->BuildingSize);
    Object().SetLocalPosition(
        {-0.5f * diagonal * heightOffsetPerBuildingTile, Object().LocalScale().y() * heightOfSign / 3, 0});
    _previousRotation = 0;
    DetermineCanAfford();
}

void BuildingUpgradeIndicatorViewModel::DetermineCanAfford() {
    if (!_building) return;
    _judging.Renew();
    _affordability.CanUpgrade(_building).Then(&_judging,
                                              [this](bool canUpgrade) { SetIsActive(canUpgrade); });
}

void BuildingUpgradeIndicatorViewModel::Update() {
    const SceneObject* ground = _baseViewer.Ground();
    if (!_building || !ground) return;
    const float yaw = ground->Rotation().toEulerAngles().y() - 90;
    if (yaw == _previousRotation) return;
    const QQuaternion back = QQuaternion::fromEulerAngles(0, _previousRotation - yaw, 0);
    Object().SetLocalPosition(back.rotatedVector(Object().LocalPosition()));
    _previousRotation = yaw;
}

} // namespace Palvo

#include "moc_BuildingUpgradeIndicatorViewModel.cpp"
