#include "engine/render/Collider.h"

#include "engine/scene/Scene.h"

#include <QMatrix4x4>

#include <algorithm>
#include <cmath>

namespace Palvo {

std::optional<float> Collider::Distance(const Ray& ray) const {
    bool isInvertible = false;
    const QMatrix4x4 toLocal = Object().LocalToWorld().inverted(&isInvertible);
    if (!isInvertible) return std::nullopt;
    // The direction keeps its length in world units, so that distances do.
    const QVector3D origin = toLocal.map(ray.Origin), direction = toLocal.mapVector(ray.Direction);
    float enter = 0, leave = INFINITY;
    for (int axis = 0; axis < 3; ++axis) {
        if (std::abs(direction[axis]) < 1e-9f) {
            if (origin[axis] < Bounds.Low[axis] || origin[axis] > Bounds.High[axis]) return std::nullopt;
            continue;
        }
        float near = (Bounds.Low[axis] - origin[axis]) / direction[axis];
        float far = (Bounds.High[axis] - origin[axis]) / direction[axis];
        if (near > far) std::swap(near, far);
        enter = std::max(enter, near);
        leave = std::min(leave, far);
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

std::vector<RaycastHit> RaycastAll(const Scene& scene, const Ray& ray, float length, int layer) {
    std::vector<RaycastHit> hits;
    for (Collider* collider : scene.FindAll<Collider>()) {
        if (!collider->IsActiveAndEnabled() || (layer >= 0 && collider->Object().Layer() != layer)) continue;
        if (const auto distance = collider->Distance(ray); distance && *distance <= length)
            hits.push_back({collider, *distance});
    }
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RaycastHit& a, const RaycastHit& b) { return a.Distance < b.Distance; });
    return hits;
}

} // namespace Palvo
