#pragma once

#include "core/Owner.h"
#include "foundation/contracts/IInput.h"

#include <set>
#include <vector>

namespace Palvo {

class Frames;

// Gathers what happens between two frames into the state of the next one. Nothing gets lost: a finger that
// comes and goes in between is shown for a frame as begun, where it came down, and for another as ended.
class EngineInput final : public IInput, private Owner {
public:
    EngineInput(Frames& frames, InputEvents& events, ILocation& location);

    Vector2 MousePosition() override { return _mousePosition; }
    Vector2 MouseScrollDelta() override { return {0, _scroll}; }
    const std::vector<FrameTouch>& Touches() override { return _touchesOfWorld; }
    bool AnyKey() override { return !_held.empty() || !_touches.empty(); }
    bool AnyKeyDown() override;
    bool GetKey(Key key) override { return _held.contains(key); }
    bool GetKeyDown(Key key) override { return _pressed.contains(key); }
    bool GetKeyUp(Key key) override { return _released.contains(key); }
    float GetAxis(std::string_view axisName) override;
    float GetAxisRaw(std::string_view axisName) override;
    ILocation& Location() override { return _location; }

private:
    // Of two pairs of keys.
    struct Axis {
        std::string_view Name;
        Key Negative[2], Positive[2];
        float Value = 0;
    };

    void BeginFrame();
    bool Apply(const Touch& touch);
    float Direction(const Axis& axis) const;

    Frames& _frames;
    ILocation& _location;

    // Since the last frame
    std::vector<Touch> _newTouches;
    std::vector<std::pair<Key, bool>> _newKeys;
    float _newScroll = 0;
    Vector2 _pointer;

    std::vector<FrameTouch> _touches, _touchesOfWorld;
    std::set<Key> _held, _pressed, _released;
    float _scroll = 0;
    Vector2 _mousePosition;
    Axis _axes[2] = {{"Horizontal", {Key::Left, Key('A')}, {Key::Right, Key('D')}},
                     {"Vertical", {Key::Down, Key('S')}, {Key::Up, Key('W')}}};
};

} // namespace Palvo
