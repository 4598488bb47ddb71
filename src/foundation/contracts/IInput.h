#pragma once

#include "core/Vector2.h"
#include "engine/contracts/InputEvents.h"

#include <string_view>
#include <vector>

namespace Palvo {

class ILocation;

struct FrameTouch : Touch {
    Vector2 DeltaPosition; // since the frame before
};

// What the player does to the device, as it stands in this frame. Places are in pixels from the lower left
// corner.
class IInput {
public:
    virtual ~IInput() = default;
    virtual Vector2 MousePosition() = 0; // of the pointer, or of the finger that moved last
    virtual Vector2 MouseScrollDelta() = 0;
    // The fingers on the world, the oldest first: one that came down on a view is the view's. A lifted finger
    // stays for one frame.
    virtual const std::vector<FrameTouch>& Touches() = 0;
    int TouchCount() { return int(Touches().size()); }
    FrameTouch GetTouch(int index) { return Touches().at(size_t(index)); }

    virtual bool AnyKey() = 0;
    virtual bool AnyKeyDown() = 0;
    virtual bool GetKey(Key key) = 0;     // is held
    virtual bool GetKeyDown(Key key) = 0; // was pressed since the frame before
    virtual bool GetKeyUp(Key key) = 0;
    // "Horizontal" and "Vertical" follow the arrow keys and W, A, S, D from -1 to 1; "Mouse ScrollWheel"
    // turns by 0.1 a step. Others are always 0.
    virtual float GetAxis(std::string_view axisName) = 0; // glides to its value
    virtual float GetAxisRaw(std::string_view axisName) = 0;

    virtual ILocation& Location() = 0;
};

} // namespace Palvo
