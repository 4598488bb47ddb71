#include "engine/render/Sight.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

StandingBox::StandingBox(const MeshBounds& bounds, const QVector3D& position, const QQuaternion& rotation,
                         const QVector3D& scale) {
    const QVector3D low(bounds.Low[0], bounds.Low[1], bounds.Low[2]);
    const QVector3D high(bounds.High[0], bounds.High[1], bounds.High[2]);
    const QVector3D half = (high - low) / 2 * scale;
    Middle = position + rotation.rotatedVector((low + high) / 2 * scale);
    Arms = {rotation.rotatedVector({half.x(), 0, 0}), rotation.rotatedVector({0, half.y(), 0}),
            rotation.rotatedVector({0, 0, half.z()})};
}

Sight::Sight(const Camera& camera) {
    const QVector3D place = camera.Object().Position();
    const QQuaternion rotation = camera.Object().Rotation();
    const bool isWidening = camera.FieldOfView() > 0;
    const float up = camera.UnitsPerPixel() * float(camera.PixelSize().height()) / 2;
    const float aside = camera.UnitsPerPixel() * float(camera.PixelSize().width()) / 2;
    const auto edge = [&](const QVector3D& inwards, float reach) {
        // With perspective all edges meet in the camera. Without, each is so far away from it.
        const QVector3D turned =
            rotation.rotatedVector(isWidening ? (inwards + QVector3D(0, 0, reach)).normalized() : inwards);
        return Edge{turned, (isWidening ? 0 : reach) - QVector3D::dotProduct(turned, place)};
    };
    _edges = {edge({1, 0, 0}, aside),
              edge({-1, 0, 0}, aside),
              edge({0, 1, 0}, up),
              edge({0, -1, 0}, up),
              isWidening ? edge({0, 0, 1}, 0) : Edge{}, // which lets everything through
              Edge{}};
    if (!isWidening) return;
    const QVector3D forward = camera.Object().Forward();
    _edges.back() = {-forward, Camera::Reach + QVector3D::dotProduct(forward, place)};
}

bool Sight::Sees(const StandingBox& box, float reach) const {
    return std::all_of(_edges.begin(), _edges.end(), [&](const Edge& edge) {
        float inside = QVector3D::dotProduct(edge.Inwards, box.Middle) + edge.Distance + reach;
        for (const QVector3D& arm : box.Arms) inside += std::abs(QVector3D::dotProduct(edge.Inwards, arm));
        return inside >= 0;
    });
}

} // namespace Palvo
