#pragma once

#include "core/Enumeration.h"
#include "core/Signal.h"
#include "core/Vector2.h"

#include <cstdint>

namespace Palvo {

ENUMERATION(TouchPhase, Began = 0, Moved = 1, Stationary = 2, Ended = 3, Canceled = 4)

struct Touch {
    int Id = 0;
    Vector2 Position; // in pixels from the lower left corner
    TouchPhase Phase = TouchPhase::Began;
    // It came down on a view, which may be gone by the time that the world hears of it, or where one was
    // tapped just before. One that then slides may leave it for the world, if the view hangs in that.
    bool IsOnView = false;
    // It has neither slid nor had company since it came down, and its place is the same: lifted, it taps.
    bool Rests = true;
};

// Letters and digits are their capital characters.
enum class Key : int32_t { Space = ' ', Escape = 27, Left = 256, Right, Up, Down, Shift };

// What the player and the system do to the window. Each is raised on the main thread, between two frames.
struct InputEvents {
    Event<const Touch&> Touched; // the pointer's first button counts as a finger
    Event<Vector2> PointerMoved;
    Event<float> Scrolled;       // in steps of the wheel, up is positive
    Event<Key, bool> KeyChanged; // pressed or released; the back button is Escape
    Event<bool> FocusChanged;    // presses that were held have been cancelled before
    Event<> Quitting;
};

} // namespace Palvo
