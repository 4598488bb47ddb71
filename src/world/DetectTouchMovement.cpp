#include "world/DetectTouchMovement.h"

#include "foundation/contracts/IInput.h"

#include <cmath>

namespace Palvo {
namespace {

constexpr float degrees = 57.29578f;

float DistanceBetween(const Vector2& a, const Vector2& b) { return std::hypot(b.X - a.X, b.Y - a.Y); }

// Of the second point seen from the first, from 0 to 360.
float AngleBetween(const Vector2& a, const Vector2& b) {
    const float angle = std::atan2(b.Y - a.Y, b.X - a.X) * degrees;
    return angle < 0 ? angle + 360 : angle;
}

float ShortestTurn(float from, float to) { return std::remainder(to - from, 360.f); }

} // namespace

DetectTouchMovement DetectTouchMovement::Calculate(IInput& input) {
    DetectTouchMovement movement;
    if (input.TouchCount() != 2) return movement;
    const FrameTouch first = input.GetTouch(0), second = input.GetTouch(1);
    if (first.Phase != TouchPhase::Moved && second.Phase != TouchPhase::Moved) return movement;
    const Vector2 firstBefore = first.Position - first.DeltaPosition;
    const Vector2 secondBefore = second.Position - second.DeltaPosition;

    movement.PinchDistance = DistanceBetween(first.Position, second.Position);
    movement.PinchDistanceDelta = movement.PinchDistance - DistanceBetween(firstBefore, secondBefore);
    movement.TurnAngle = AngleBetween(first.Position, second.Position);
    movement.TurnAngleDelta =
        ShortestTurn(AngleBetween(firstBefore, secondBefore), movement.TurnAngle) * 1.5707964f;
    return movement;
}

} // namespace Palvo
