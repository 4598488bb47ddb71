#include "engine/render/Collider.h"

#include "engine/render/InstanceRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

#include <QMatrix4x4>

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// How far along the ray it meets the triangle, if it does.
float DistanceToTriangle(const Ray& ray, const QVector3D& a, const QVector3D& b, const QVector3D& c) {
    const QVector3D toB = b - a, toC = c - a, across = QVector3D::crossProduct(ray.Direction, toC);
    const float area = QVector3D::dotProduct(toB, across);
    if (std::abs(area) < 1e-9f) return INFINITY;
    const QVector3D fromA = ray.Origin - a, up = QVector3D::crossProduct(fromA, toB);
    const float u = QVector3D::dotProduct(fromA, across) / area;
    const float v = QVector3D::dotProduct(ray.Direction, up) / area;
    const float distance = QVector3D::dotProduct(toC, up) / area;
    return u >= 0 && v >= 0 && u + v <= 1 && distance >= 0 ? distance : INFINITY;
}

float DistanceToMesh(const Ray& ray, const QMatrix4x4& place, const Mesh* mesh) {
    if (!mesh) return INFINITY;
    const QMatrix4x4 toLocal = place.inverted();
    const Ray local{toLocal.map(ray.Origin), toLocal.mapVector(ray.Direction)};
    const auto corner = [mesh](size_t i) {
        const float* at = mesh->Vertices[mesh->Indices[i]].Position;
        return QVector3D(at[0], at[1], at[2]);
    };
    float nearest = INFINITY;
    for (size_t i = 0; i + 2 < mesh->Indices.size(); i += 3)
        nearest = std::min(nearest, DistanceToTriangle(local, corner(i), corner(i + 1), corner(i + 2)));
    return nearest;
}

QMatrix4x4 MatrixOf(const Placement& place) {
    QMatrix4x4 matrix;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 4; ++column) matrix(row, column) = place.Rows[row][column];
    return matrix;
}

// ... to what an object shows.
float DistanceToShape(const Ray& ray, const SceneObject& object) {
    float nearest = INFINITY;
    for (const MeshRenderer* body : object.FindAllBelow<MeshRenderer>())
        if (body->IsEnabled())
            nearest = std::min(nearest,
                               DistanceToMesh(ray, body->Object().LocalToWorld(), body->ShownMesh().get()));
    for (const InstanceRenderer* figure : object.FindAllBelow<InstanceRenderer>())
        for (const InstanceRenderer::Instance& limb : figure->Instances)
            if (figure->IsEnabled())
                nearest = std::min(nearest,
                                   DistanceToMesh(ray, figure->Object().LocalToWorld() * MatrixOf(limb.Place),
                                                  limb.Shape.get()));
    return nearest;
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

std::vector<RaycastHit> FindSeen(const Scene& scene, const Ray& ray) {
    std::vector<RaycastHit> hits = RaycastAll(scene, ray);
    for (RaycastHit& hit : hits) {
        const float distance = hit.Hit->IsFilled ? hit.Distance : DistanceToShape(ray, hit.Hit->Object());
        hit.IsSeen = distance < INFINITY;
        if (hit.IsSeen) hit.Distance = distance;
    }
    std::ranges::stable_sort(hits, [](const RaycastHit& a, const RaycastHit& b) {
        return a.IsSeen != b.IsSeen ? a.IsSeen : a.Distance < b.Distance;
    });
    return hits;
}

} // namespace Palvo
