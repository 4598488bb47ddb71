#pragma once

#include "core/SmoothDamp.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/view/Footprints.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

// Lets somebody go with the avatar: so far ahead of where it walks, or behind with a distance below 0, and
// never in what stands there.
class MapCompanion final {
public:
    MapCompanion(float distance, float smoothTime) : _distance(distance), _smoothTime(smoothTime) {}

    void Start(SceneObject& companion, const QVector3D& player) {
        companion.SetPosition(player + QVector3D(_distance, 0, 0));
        _lastPlayerPos = player;
    }
    void Follow(SceneObject& companion, const QVector3D& player, const Footprints& footprints,
                float seconds) {
        const QVector3D walked = player - _lastPlayerPos;
        _lastPlayerPos = player;
        const QVector3D direction = walked.normalized(); // none for a tiny step
        if (!direction.isNull()) _direction = direction;
        const QVector3D target = PlaceNear(player, footprints);
        QVector3D position = companion.Position();
        for (int axis = 0; axis < 3; ++axis)
            position[axis] = SmoothDamp(position[axis], target[axis], _velocity[axis], _smoothTime,
                                        std::max(seconds, 1e-4f));
        companion.SetPosition(position);
        companion.SetRotation(QQuaternion::fromDirection(player - position, {0, 1, 0}));
    }
    bool IsWalking() const { return _velocity.length() > 0.5f; }

private:
    // Where something stands, another side of the avatar has room.
    QVector3D PlaceNear(const QVector3D& player, const Footprints& footprints) const {
        QVector3D place;
        for (const float turn : {0.f, 60.f, -60.f, 120.f, -120.f, 180.f}) {
            const QQuaternion around = QQuaternion::fromAxisAndAngle(0, 1, 0, turn);
            place = footprints.Beside(player + around.rotatedVector(_direction) * _distance);
            if (place.distanceToPoint(player) > 0.6f * std::abs(_distance)) break;
        }
        return place;
    }

    const float _distance, _smoothTime;
    QVector3D _lastPlayerPos, _direction{1, 0, 0}, _velocity;
};

} // namespace Palvo
