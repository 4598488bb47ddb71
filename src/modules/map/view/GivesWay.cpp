#include "modules/map/view/GivesWay.h"

#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"
#include "modules/map/tiles/IMapConfigurationProvider.h"
#include "world/Figure.h"

namespace Palvo {

constexpr float mostFading = 0.78f; // what can be tapped is still to be seen

GivesWay::GivesWay(Figure& figure, IMapConfigurationProvider& look, VisualSet& visuals)
    : _figure(figure), _visuals(visuals) {
    look.Configuration()
        .Then(this,
              [this](const std::shared_ptr<const MapVisualizerConfiguration>& look) {
                  if (look->LampLight.A <= 0) return;
                  _brightness = 1.25f;
                  Show();
              })
        .Catch(this, [](const std::exception&) {});
}

void GivesWay::LateUpdate() {
    const Camera* camera = _visuals.MainCamera();
    if (!camera) return;
    const PlayerSight sight(*camera);
    if (sight == _sight) return;
    _sight = sight;
    const float size = Object().Scale().y(),
                reach = _figure.Width() * 0.3f * size; // but for the ground around it
    const float fading =
        sight.Fading(Object().Position(), {reach, 0}, {0, reach}, _figure.Height() * size, mostFading);
    if (std::exchange(_fading, fading) != fading) Show();
}

void GivesWay::Show() { _figure.SetTint({_brightness, _brightness, _brightness, 1 - _fading}); }

} // namespace Palvo
