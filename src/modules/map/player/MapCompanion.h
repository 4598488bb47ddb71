#pragma once

#include "engine/scene/SceneObject.h"

namespace Palvo {

class Footprints;
class PlayerSight;

// Lets somebody go with the avatar: so far ahead of where it walks, or behind with a distance below 0, and
// never in what stands there, nor between the avatar and the camera.
class MapCompanion final {
public:
    MapCompanion(float distance, float smoothTime) : _distance(distance), _smoothTime(smoothTime) {}

    void Start(SceneObject& companion, const QVector3D& player);
    void Follow(SceneObject& companion, const QVector3D& player, const QVector3D& eye,
                const Footprints& footprints, float seconds);
    bool IsWalking() const { return _velocity.length() > 0.5f; }
    // Who comes between the player and the camera fades as a whole, as all else does.
    static void GiveWay(SceneObject& model, const PlayerSight& sight);

private:
    QVector3D PlaceNear(const QVector3D& player, const QVector3D& eye, const Footprints& footprints) const;

    const float _distance, _smoothTime;
    QVector3D _lastPlayerPos, _direction{1, 0, 0}, _velocity;
};

} // namespace Palvo
