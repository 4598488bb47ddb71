#pragma once

#include <QVector3D>

#include <deque>
#include <optional>

namespace Palvo {

struct FrameTouch;

// One finger that drags the ground below an eye: the point that it has taken hold of stays under it, and
// after a flick the eye drifts on and slows down. A finger that rests drags nothing, even if the ground moves
// below it. All places are those of the scene.
class GroundDrag {
public:
    bool IsPanning = false;

protected:
    void LetGo() { _held.reset(), IsPanning = false; }
    // How the eye moves when the finger touches the ground there at this time, by the real clock.
    QVector3D Follow(const FrameTouch& finger, const QVector3D& touched, float now);

    void DriftFrom(const QVector3D& eye); // as fast as it moved last
    bool IsDrifting() const { return _isDrifting; }
    QVector3D Drift(const QVector3D& eye, float seconds); // where the eye is then
    void StopDrift() { _isDrifting = false, _driftVelocity = {}, _steps.clear(); }

private:
    struct Step {
        QVector3D Way;
        float When;
    };
    void TakeHold(const QVector3D& touched) { _held = touched, _steps.clear(); }
    QVector3D LastVelocity() const;

    std::optional<QVector3D> _held;
    std::deque<Step> _steps; // the last ones
    QVector3D _driftVelocity, _driftEnd;
    bool _isDrifting = false;
};

} // namespace Palvo
