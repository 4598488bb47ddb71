#include "world/GroundDrag.h"

#include "core/SmoothDamp.h"
#include "foundation/contracts/IInput.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float driftTime = 0.35f;
constexpr float atRest = 0.05f; // units a second, which nobody sees

} // namespace

QVector3D GroundDrag::Follow(const FrameTouch& finger, const QVector3D& touched, float now) {
    IsPanning = !finger.Rests;
    // The view may move under a finger that rests.
    if (finger.Rests || !_held) TakeHold(touched);
    const QVector3D step(_held->x() - touched.x(), 0, _held->z() - touched.z());
    constexpr size_t mostSteps = 16;
    if (_steps.size() == mostSteps) _steps.pop_front();
    _steps.push_back({step, now});
    return step;
}

// Over several frames: on a busy device one may follow the other at once, and show how far the finger has
// gone during that.
QVector3D GroundDrag::LastVelocity() const {
    constexpr float leastSeconds = 0.08f;
    QVector3D way;
    float seconds = 0;
    for (size_t i = _steps.size(); i-- > 1 && seconds < leastSeconds;) {
        way += _steps[i].Way;
        seconds = _steps.back().When - _steps[i - 1].When;
    }
    return way / std::max(seconds, leastSeconds);
}

void GroundDrag::DriftFrom(const QVector3D& eye) {
    _driftVelocity = LastVelocity();
    _driftEnd = eye + _driftVelocity * 0.5f * driftTime;
    _isDrifting = !_driftVelocity.isNull();
}

QVector3D GroundDrag::Drift(const QVector3D& eye, float seconds) {
    float x = _driftVelocity.x(), z = _driftVelocity.z();
    const float step = std::max(seconds, 1e-4f);
    const float newX = SmoothDamp(eye.x(), _driftEnd.x(), x, driftTime, step);
    const float newZ = SmoothDamp(eye.z(), _driftEnd.z(), z, driftTime, step);
    _driftVelocity = {x, 0, z};
    _isDrifting = _driftVelocity.length() > atRest;
    return {newX, eye.y(), newZ};
}

} // namespace Palvo
