#pragma once

namespace Palvo {

class IInput;

// What two fingers did since the last frame. Changes too small to be meant are 0.
struct DetectTouchMovement {
    static DetectTouchMovement Calculate(IInput& input);

    float PinchDistance = 0; // in pixels
    float PinchDistanceDelta = 0;
    float TurnAngle = 0; // in degrees
    float TurnAngleDelta = 0;
};

} // namespace Palvo
