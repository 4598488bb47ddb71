#include "engine/render/Camera.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/Sight.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"

#include <QtMath>

#include <algorithm>
#include <cmath>

namespace Palvo {

Camera::Camera(VisualSet& visuals) : _visuals(visuals) {}

void Camera::OnEnable() { _visuals.Enter(*this); }

void Camera::OnDisable() { _visuals.Leave(*this); }

float Camera::UnitsPerPixel() const {
    const float halfHeight =
        _fieldOfView > 0 ? std::tan(qDegreesToRadians(_fieldOfView) / 2) : _orthographicSize;
    return 2 * halfHeight / float(_pixelSize.height());
}

Ray Camera::ScreenPointToRay(const Vector2& point) const {
    const float x = (point.X - float(_pixelSize.width()) / 2) * UnitsPerPixel();
    const float y = (point.Y - float(_pixelSize.height()) / 2) * UnitsPerPixel();
    const QQuaternion rotation = Object().Rotation();
    const QVector3D position = Object().Position();
    if (_fieldOfView > 0) return {position, rotation.rotatedVector(QVector3D(x, y, 1).normalized())};
    return {position + rotation.rotatedVector({x, y, 0}), rotation.rotatedVector({0, 0, 1})};
}

Vector2 Camera::WorldToScreenPoint(const QVector3D& point) const {
    const QVector3D seen = Object().Rotation().conjugated().rotatedVector(point - Object().Position());
    const float unitsPerPixel = UnitsPerPixel() * (_fieldOfView > 0 ? seen.z() : 1);
    return {seen.x() / unitsPerPixel + float(_pixelSize.width()) / 2,
            seen.y() / unitsPerPixel + float(_pixelSize.height()) / 2};
}

float Camera::HalfHeightAt(const QVector3D& point) const {
    const float depth =
        _fieldOfView > 0 ? QVector3D::dotProduct(Object().Forward(), point - Object().Position()) : 1;
    return UnitsPerPixel() * float(_pixelSize.height()) / 2 * depth;
}

QVector3D Camera::ScreenPointToGround(const Vector2& point, float height) const {
    return ScreenPointToRay(point).AtHeight(height);
}

bool Camera::Sees(const SceneObject& object) const {
    const Sight sight(*this);
    const auto sees = [&sight](const MeshRenderer* renderer) {
        const SceneObject& place = renderer->Object();
        return renderer->IsActiveAndEnabled() && renderer->ShownMesh() &&
               sight.Sees(StandingBox(renderer->ShownMesh()->Bounds(), place.Position(), place.Rotation(),
                                      place.Scale()));
    };
    const std::vector<MeshRenderer*> renderers = object.FindAllBelow<MeshRenderer>();
    return std::any_of(renderers.begin(), renderers.end(), sees);
}

} // namespace Palvo
