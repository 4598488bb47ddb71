#include "modules/map/player/MapCompanion.h"

#include "core/SmoothDamp.h"
#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "modules/map/ground/PlayerSight.h"
#include "modules/map/view/Footprints.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

void MapCompanion::Start(SceneObject& companion, const QVector3D& player) {
    companion.SetPosition(player + QVector3D(_distance, 0, 0));
    _lastPlayerPos = player;
}

void MapCompanion::Follow(SceneObject& companion, const QVector3D& player, const Footprints& footprints,
                          float seconds) {
    const QVector3D walked = player - _lastPlayerPos;
    _lastPlayerPos = player;
    const QVector3D direction = walked.normalized(); // none for a tiny step
    if (!direction.isNull()) _direction = direction;
    const QVector3D target = PlaceNear(player, footprints);
    QVector3D position = companion.Position();
    for (int axis = 0; axis < 3; ++axis)
        position[axis] =
            SmoothDamp(position[axis], target[axis], _velocity[axis], _smoothTime, std::max(seconds, 1e-4f));
    companion.SetPosition(position);
    companion.SetRotation(QQuaternion::fromDirection(player - position, {0, 1, 0}));
}

// Where something stands, another side of the avatar has room.
QVector3D MapCompanion::PlaceNear(const QVector3D& player, const Footprints& footprints) const {
    QVector3D place;
    for (const float turn : {0.f, 60.f, -60.f, 120.f, -120.f, 180.f}) {
        const QQuaternion around = QQuaternion::fromAxisAndAngle(0, 1, 0, turn);
        place = footprints.Beside(player + around.rotatedVector(_direction) * _distance);
        if (place.distanceToPoint(player) > 0.6f * std::abs(_distance)) break;
    }
    return place;
}

void MapCompanion::GiveWay(SceneObject& model, const PlayerSight& sight) {
    const MeshBounds& body = model.Find<Collider>()->Bounds;
    const float size = model.Scale().y();
    const float fading = sight.FadingOfTarget(model.Position(), 0.5f * size * (body.High[0] - body.Low[0]),
                                              size * body.High[1]);
    for (MeshRenderer* limb : model.FindAllBelow<MeshRenderer>()) limb->SetOpacity(1 - fading);
}

} // namespace Palvo
