#include "engine/render/Collider.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

#include <QMatrix4x4>

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

bool MeetsTriangle(const Ray& ray, const QVector3D& a, const QVector3D& b, const QVector3D& c) {
    const QVector3D toB = b - a, toC = c - a, across = QVector3D::crossProduct(ray.Direction, toC);
    const float area = QVector3D::dotProduct(toB, across);
    if (std::abs(area) < 1e-9f) return false;
    const QVector3D fromA = ray.Origin - a;
    const float u = QVector3D::dotProduct(fromA, across) / area;
    const float v = QVector3D::dotProduct(ray.Direction, QVector3D::crossProduct(fromA, toB)) / area;
    return u >= 0 && v >= 0 && u + v <= 1;
}

bool MeetsMesh(const Ray& ray, const Mesh& mesh) {
    const auto corner = [&](size_t i) {
        const float* at = mesh.Vertices[mesh.Indices[i]].Position;
        return QVector3D(at[0], at[1], at[2]);
    };
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3)
        if (MeetsTriangle(ray, corner(i), corner(i + 1), corner(i + 2))) return true;
    return false;
}

} // namespace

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

bool MeetsShape(const SceneObject& object, const Ray& ray) {
    return std::ranges::any_of(object.FindAllBelow<MeshRenderer>(), [&](const MeshRenderer* shown) {
        const QMatrix4x4 toLocal = shown->Object().LocalToWorld().inverted();
        return shown->ShownMesh() &&
               MeetsMesh({toLocal.map(ray.Origin), toLocal.mapVector(ray.Direction)}, *shown->ShownMesh());
    });
}

} // namespace Palvo
