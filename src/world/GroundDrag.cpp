#include "world/GroundDrag.h"

#include "core/SmoothDamp.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float driftTime = 0.35f;

} // namespace

QVector3D GroundDrag::Follow(const QVector3D& touched, float tremble, float seconds) {
    if (!_held) _held = touched;
    const QVector3D dragged = touched - *_held;
    if (!IsPanning && dragged.length() < tremble) return {};
    IsPanning = true;
    const QVector3D step(-dragged.x(), 0, -dragged.z());
    if (_velocities.size() == 5) _velocities.pop_front();
    _velocities.push_back(step / std::max(seconds, 1e-3f));
    return step;
}

void GroundDrag::DriftFrom(const QVector3D& eye) {
    if (_velocities.empty()) return;
    _driftVelocity = {};
    for (const QVector3D& velocity : _velocities) _driftVelocity += velocity / float(_velocities.size());
    _driftEnd = eye + _driftVelocity * 0.5f * driftTime;
    _isDrifting = true;
}

QVector3D GroundDrag::Drift(const QVector3D& eye, float seconds) {
    float x = _driftVelocity.x(), z = _driftVelocity.z();
    const float step = std::max(seconds, 1e-4f);
    const float newX = SmoothDamp(eye.x(), _driftEnd.x(), x, driftTime, step);
    const float newZ = SmoothDamp(eye.z(), _driftEnd.z(), z, driftTime, step);
    _driftVelocity = {x, 0, z};
    return {newX, eye.y(), newZ};
}

} // namespace Palvo
