#include "modules/map/view/GivesWay.h"

#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "world/Figure.h"

namespace Palvo {

void GivesWay::LateUpdate() {
    const Camera* camera = _visuals.MainCamera();
    if (!camera) return;
    const PlayerSight sight(*camera);
    if (sight == _sight) return;
    _sight = sight;
    const float size = Object().Scale().y();
    const float fading =
        sight.Fading(Object().Position(), _figure.Width() / 2 * size, _figure.Height() * size);
    if (std::exchange(_fading, fading) != fading) _figure.SetTint({1, 1, 1, 1 - fading});
}

} // namespace Palvo
