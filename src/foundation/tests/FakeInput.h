#pragma once

#include "core/Errors.h"
#include "engine/contracts/IUiHitTest.h"
#include "foundation/contracts/IInput.h"

#include <map>

namespace Palvo {

// Fingers that tests put down. Those that neither move nor have company rest, as on a screen.
struct FakeInput : IInput {
    std::vector<FrameTouch> Fingers;
    float Wheel = 0, Horizontal = 0;

    Vector2 MousePosition() override { return Fingers.empty() ? Vector2() : Fingers[0].Position; }
    Vector2 MouseScrollDelta() override { return {0, Wheel}; }
    const std::vector<FrameTouch>& Touches() override {
        for (FrameTouch& finger : Fingers) {
            if (finger.Phase == TouchPhase::Began) _resting[finger.Id] = finger.Position;
            const auto place = _resting.find(finger.Id);
            finger.Rests = Fingers.size() == 1 && place != _resting.end() && place->second == finger.Position;
            if (!finger.Rests) _resting.erase(finger.Id);
        }
        return Fingers;
    }
    bool AnyKey() override { return false; }
    bool AnyKeyDown() override { return false; }
    bool GetKey(Key) override { return false; }
    bool GetKeyDown(Key) override { return false; }
    bool GetKeyUp(Key) override { return false; }
    float GetAxis(std::string_view axis) override {
        return axis == "Horizontal" ? Horizontal : axis == "Mouse ScrollWheel" ? Wheel / 10 : 0;
    }
    float GetAxisRaw(std::string_view axis) override { return GetAxis(axis); }
    ILocation& Location() override { throw Error("Nobody knows where this is"); }

    static FrameTouch Finger(Vector2 place, TouchPhase phase, Vector2 moved = {}, int id = 0) {
        FrameTouch touch;
        touch.Id = id;
        touch.Position = place;
        touch.Phase = phase;
        touch.DeltaPosition = moved;
        return touch;
    }

private:
    std::map<int, Vector2> _resting;
};

struct FakeUiHitTest : IUiHitTest {
    bool IsOver = false;
    bool IsOverUi(const Vector2&) override { return IsOver; }
};

} // namespace Palvo
