#include "modules/map/view/Footprints.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace Palvo {

void Footprints::Set(SceneObject& thing, float reach) {
    std::erase_if(_footprints, [&](const Footprint& one) { return !one.Thing || one.Thing.Get() == &thing; });
    _footprints.push_back({thing, reach});
}

QVector3D Footprints::Beside(QVector3D place) const {
    for (const Footprint& one : _footprints)
        if (one.Thing && one.Thing->IsActiveInHierarchy())
            place = Beside(place, one.Thing->Position(), one.Reach);
    return place;
}

QVector3D Footprints::Beside(const QVector3D& place, const QVector3D& middle, float reach) {
    constexpr QVector3D south(0, 0, -1); // there are the doors, and the camera at first
    const QVector3D way(place.x() - middle.x(), 0, place.z() - middle.z());
    const float inside = reach - way.length();
    if (inside <= 0) return place;
    const QVector3D out = (way + south * inside).normalized() * reach;
    return {middle.x() + out.x(), place.y(), middle.z() + out.z()};
}

} // namespace Palvo
