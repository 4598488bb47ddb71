#pragma once

namespace Palvo {

class IInput;

// What two fingers did since the last frame. Slow ones do little in each: whether they mean it shows over
// several.
struct DetectTouchMovement {
    static DetectTouchMovement Calculate(IInput& input);

    float PinchDistance = 0; // in pixels
    float PinchDistanceDelta = 0;
    float TurnAngle = 0; // in degrees
    float TurnAngleDelta = 0;
};

} // namespace Palvo
