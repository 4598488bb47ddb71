#pragma once

#include "core/Vector2.h"

#include <QVector3D>

namespace Palvo {

class Camera;

// The line on which a camera looks down at the player, or at what it shows in their place. Nothing on the map
// may stand before them.
class PlayerSight {
public:
    PlayerSight() = default;
    explicit PlayerSight(const Camera& camera);

    bool operator==(const PlayerSight&) const = default;
    // On the ground.
    float DistanceFromPlayer(const QVector3D& place) const;
    float DistanceFromEye(const QVector3D& place) const { return place.distanceToPoint(_eye); }
    // From 0 to 1: how little is to be seen of something upright, because it is in the way or stands before
    // the camera itself. The arms lead from its middle to two of its sides.
    float Fading(const QVector3D& foot, const Vector2& arm, const Vector2& otherArm, float height) const;

private:
    QVector3D _eye, _player;
    bool _isLookingDown = false;
};

} // namespace Palvo
