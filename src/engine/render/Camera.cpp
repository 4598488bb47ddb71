#include "engine/render/Camera.h"

#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"

namespace Palvo {

Camera::Camera(VisualSet& visuals) : _visuals(visuals) {}

void Camera::OnEnable() { _visuals.Enter(*this); }

void Camera::OnDisable() { _visuals.Leave(*this); }

Ray Camera::ScreenPointToRay(const Vector2& point) const {
    const float x = (point.X - float(_pixelSize.width()) / 2) * UnitsPerPixel();
    const float y = (point.Y - float(_pixelSize.height()) / 2) * UnitsPerPixel();
    const QQuaternion rotation = Object().Rotation();
    return {Object().Position() + rotation.rotatedVector({x, y, 0}), rotation.rotatedVector({0, 0, 1})};
}

Vector2 Camera::WorldToScreenPoint(const QVector3D& point) const {
    const QVector3D seen = Object().Rotation().conjugated().rotatedVector(point - Object().Position());
    return {seen.x() / UnitsPerPixel() + float(_pixelSize.width()) / 2,
            seen.y() / UnitsPerPixel() + float(_pixelSize.height()) / 2};
}

QVector3D Camera::ScreenPointToGround(const Vector2& point, float height) const {
    const Ray ray = ScreenPointToRay(point);
    return ray.At((height - ray.Origin.y()) / ray.Direction.y());
}

} // namespace Palvo
