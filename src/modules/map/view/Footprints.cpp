#include "modules/map/view/Footprints.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace Palvo {

void Footprints::Set(SceneObject& thing, float reach) {
    std::erase_if(_footprints, [&](const Footprint& one) { return !one.Thing || one.Thing.Get() == &thing; });
    _footprints.push_back({thing, reach});
}

QVector3D Footprints::Beside(QVector3D place) const {
    constexpr QVector3D south(0, 0, -1); // there are the doors, and the camera at first
    for (const Footprint& one : _footprints) {
        if (!one.Thing || !one.Thing->IsActiveInHierarchy()) continue;
        const QVector3D middle = one.Thing->Position();
        const QVector3D way(place.x() - middle.x(), 0, place.z() - middle.z());
        const float inside = one.Reach - way.length();
        if (inside <= 0) continue;
        const QVector3D out = (way + south * inside).normalized() * one.Reach;
        place.setX(middle.x() + out.x());
        place.setZ(middle.z() + out.z());
    }
    return place;
}

} // namespace Palvo
