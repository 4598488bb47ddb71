#include "modules/map/player/MapCompanion.h"

#include "core/SmoothDamp.h"
#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "modules/map/ground/PlayerSight.h"
#include "modules/map/view/Footprints.h"

#include <QtMath>

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float mostTurn = 60; // degrees around the avatar, from where somebody stands to where they go next
constexpr float turnSpeed = 6;

float YawOf(const QVector3D& way) { return qRadiansToDegrees(std::atan2(way.x(), way.z())); }

// Nobody runs through the avatar or past the camera: who wants to its other side goes round behind it.
QVector3D WayRound(const QVector3D& player, const QVector3D& eye, const QVector3D& from,
                   const QVector3D& to) {
    const float behind = YawOf(player - eye);
    const auto bearing = [&](const QVector3D& place) {
        return std::remainder(YawOf(place - player) - behind, 360.f);
    };
    const float left = bearing(to) - bearing(from);
    const float beyond = left - std::clamp(left, -mostTurn, mostTurn);
    return player + QQuaternion::fromAxisAndAngle(0, 1, 0, -beyond).rotatedVector(to - player);
}

} // namespace

void MapCompanion::Start(SceneObject& companion, const QVector3D& player) {
    companion.SetPosition(player + QVector3D(_distance, 0, 0));
    _lastPlayerPos = player;
}

void MapCompanion::Follow(SceneObject& companion, const QVector3D& player, const QVector3D& eye,
                          const Footprints& footprints, float seconds) {
    const QVector3D walked = player - _lastPlayerPos;
    _lastPlayerPos = player;
    const QVector3D direction = walked.normalized(); // none for a tiny step
    if (!direction.isNull()) _direction = direction;
    QVector3D position = companion.Position();
    const QVector3D target = WayRound(player, eye, position, PlaceNear(player, eye, footprints));
    for (int axis = 0; axis < 3; ++axis)
        position[axis] =
            SmoothDamp(position[axis], target[axis], _velocity[axis], _smoothTime, std::max(seconds, 1e-4f));
    companion.SetPosition(position);
    // Who walks looks where they go, and who stands looks at the avatar.
    const QQuaternion look =
        QQuaternion::fromDirection(IsWalking() ? _velocity : player - position, {0, 1, 0});
    companion.SetRotation(QQuaternion::slerp(companion.Rotation(), look, std::min(1.f, seconds * turnSpeed)));
}

// Where something stands, or between the avatar and the camera, another side of the avatar has room: for who
// goes ahead not the same as for who goes behind.
QVector3D MapCompanion::PlaceNear(const QVector3D& player, const QVector3D& eye,
                                  const Footprints& footprints) const {
    const QVector3D towardsEye = QVector3D(eye.x() - player.x(), 0, eye.z() - player.z()).normalized();
    QVector3D place;
    for (const float turn : {0.f, 60.f, 90.f, 120.f, -60.f, -90.f, -120.f, 180.f}) {
        const QQuaternion around = QQuaternion::fromAxisAndAngle(0, -_distance, 0, turn);
        place = footprints.Beside(player + around.rotatedVector(_direction) * _distance);
        const QVector3D way = place - player;
        if (way.length() > 0.6f * std::abs(_distance) &&
            QVector3D::dotProduct(way.normalized(), towardsEye) < 0.77f)
            break;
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
