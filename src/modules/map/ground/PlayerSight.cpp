#include "modules/map/ground/PlayerSight.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float most = 0.78f;       // what hides the player is still to be seen
constexpr float middleOfPlayer = 3; // above the ground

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

float PlayerSight::Fading(const QVector3D& foot, float reach, float height) const {
    const float fromEye = DistanceFromEye(foot + QVector3D(0, height / 2, 0)) - reach;
    float fading = 1 - Rising(8, 12, fromEye);
    if (!_isLookingDown) return fading;
    const QVector3D way = _eye - _player, step = foot - _player;
    const float length = std::hypot(way.x(), way.z());
    if (length < 1) return fading;
    const float before = (step.x() * way.x() + step.z() * way.z()) / length;
    const float aside = std::abs(step.x() * way.z() - step.z() * way.x()) / length;
    // Where the line leaves it towards the camera it must be higher than that.
    const float exit = _player.y() + way.y() * std::max(before - reach, 0.f) / length;
    const float hides =
        Rising(0, 3, before) * (1 - Rising(0, 3, aside - reach * 0.8f)) * (1 - Rising(0, 2, exit - height));
    return std::max(fading, most * hides);
}

} // namespace Palvo
