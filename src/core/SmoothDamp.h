#pragma once

namespace Palvo {

// Moves a value towards a target like a spring without overshoot, and keeps its velocity for the next step.
inline float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime) {
    const float omega = 2 / smoothTime;
    const float x = omega * deltaTime;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float change = current - target;
    const float step = (velocity + omega * change) * deltaTime;
    velocity = (velocity - omega * step) * decay;
    return target + (change + step) * decay;
}

} // namespace Palvo
