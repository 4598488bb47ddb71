#include "modules/map/ground/PlayerSight.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float most = 0.78f;          // what hides the player is still to be seen
constexpr float middleOfPlayer = 2.5f; // above the ground

float Rising(float from, float to, float value) {
    const float share = std::clamp((value - from) / (to - from), 0.f, 1.f);
    return share * share * (3 - 2 * share);
}

} // namespace

PlayerSight::PlayerSight(const Camera& camera) : _eye(camera.Object().Position()) {
    const QVector3D forward = camera.Object().Forward();
    _isLookingDown = forward.y() < -0.3f;
    if (_isLookingDown) _player = _eye - forward * (_eye.y() / forward.y()) + QVector3D(0, middleOfPlayer, 0);
}

float PlayerSight::DistanceFromPlayer(const QVector3D& place) const {
    return _isLookingDown ? std::hypot(place.x() - _player.x(), place.z() - _player.z()) : INFINITY;
}

float PlayerSight::Fading(const QVector3D& foot, const Vector2& arm, const Vector2& otherArm,
                          float height) const {
    // How far a point is from it on the ground.
    const auto distance = [&](const QVector3D& point) {
        const Vector2 step{point.x() - foot.x(), point.z() - foot.z()};
        const auto beyond = [&step](const Vector2& side) {
            const float length = std::max(std::hypot(side.X, side.Y), 0.01f);
            return std::max(std::abs(step.X * side.X + step.Y * side.Y) / length - length, 0.f);
        };
        return std::hypot(beyond(arm), beyond(otherArm));
    };
    const float above = std::max(_eye.y() - foot.y() - height, 0.f);
    const float fading = 1 - Rising(8, 12, std::hypot(distance(_eye), above));
    if (!_isLookingDown || height <= _player.y()) return fading;
    // The line leaves it where it is higher than that.
    const QVector3D way = (_eye - _player) * ((height - _player.y()) / (_eye.y() - _player.y()));
    float nearest = INFINITY;
    for (const float share : {0.25f, 0.5f, 0.75f, 1.f})
        nearest = std::min(nearest, distance(_player + way * share));
    return std::max(fading, most * (1 - Rising(0.5f, 2.5f, nearest)));
}

} // namespace Palvo
