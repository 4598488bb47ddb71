#include "modules/map/view/GivesWay.h"

#include "engine/render/InstanceRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"
#include "modules/map/ground/PlayerSight.h"
#include "modules/map/tiles/IMapConfigurationProvider.h"
#include "world/Figure.h"

namespace Palvo {

GivesWay::GivesWay(Figure& figure, const std::shared_ptr<const Mesh>& fromAfar, MapCamera& camera,
                   IMapConfigurationProvider& look, VisualSet& visuals)
    : _figure(figure), _near(*Object().Find<InstanceRenderer>()),
      _far(Object().AddChild("FromAfar").Add<InstanceRenderer>(visuals)), _camera(camera) {
    _far.Instances = {{fromAfar, {}, {}}};
    _far.Bounds = fromAfar->Bounds();
    _far.StandsStill = true;
    _far.SetEnabled(false);
    look.Configuration()
        .Then(this,
              [this](const std::shared_ptr<const MapVisualizerConfiguration>& look) {
                  if (look->LampLight.A <= 0) return;
                  _brightness = 1.25f;
                  Tint();
              })
        .Catch(this, [](const std::exception&) {});
}

void GivesWay::SetPatches(SceneObject& patches) {
    _patches = patches;
    patches.SetActive(_isNear);
}

float GivesWay::Reach() const { return _figure.Width() * 0.3f * Object().Scale().y(); }

void GivesWay::LateUpdate() {
    if (_sight == _camera.Sight()) return;
    _sight = _camera.Sight();
    const float size = Object().Scale().y(), height = _figure.Height() * size;
    // It may still be falling.
    const QVector3D foot = Object().Parent()->Position();
    const bool isSeen = _sight->Sees(foot, _figure.Width() * size, height);
    const bool isNear = _sight->DistanceFromEye(foot) < _sight->FarAway();
    ShowAs(isSeen && isNear, isSeen && !isNear);
    if (!isSeen || !isNear) return;
    const bool isLookedAt = _camera.LooksAt(&Object()) || _camera.LooksAt(Object().Parent());
    const float fading = isLookedAt ? 0 : _sight->FadingOfTarget(foot, Reach(), height);
    if (std::exchange(_fading, fading) != fading) Tint();
}

void GivesWay::ShowAs(bool isNear, bool isFar) {
    if (_far.IsEnabled() != isFar) _far.SetEnabled(isFar);
    if (std::exchange(_isNear, isNear) == isNear) return;
    if (!isNear) _moves = _figure.IsEnabled();
    _figure.SetEnabled(isNear && _moves);
    _near.SetEnabled(isNear);
    if (_patches) _patches->SetActive(isNear);
}

void GivesWay::Tint() {
    _figure.SetTint({_brightness, _brightness, _brightness, 1 - _fading});
    _far.Tint = {_brightness, _brightness, _brightness, 1};
}

} // namespace Palvo
