/*
 * Collects touches, pointer moves, scrolling and key changes in queues as the events arrive, and
 * turns them into one steady state when a frame ticks. BeginFrame empties the queues in order of
 * arrival and hands each touch to Apply, which may refuse it; refused touches stay queued for the
 * next frame. The getters read the state of the present frame, so answers stay the same until the
 * next tick.
 */
#include "foundation/device/EngineInput.h"

#include "core/Frames.h"

#include <algorithm>
#include <utility>

namespace Palvo {
namespace {

constexpr int BeforeAllOthers = -10000;
constexpr float AxisPerSecond = 3;
constexpr float ScrollAxisPerStep = 0.1f;

bool HasLeft(const Touch& touch) {
    return touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Canceled;
}

} // namespace

EngineInput::EngineInput(Frames& frames, InputEvents& events, ILocation& location)
    : _frames(frames), _location(location) {
    events.Touched.Subscribe(this, [this](const Touch& touch) {
        _newTouches.push_back(touch);
        _pointer = touch.Position;
    });
    events.PointerMoved.Subscribe(this, [this](Vector2 position) { _pointer = position; });
    events.Scrolled.Subscribe(this, [this](float steps) { _newScroll += steps; });
    events.KeyChanged.Subscribe(this, [this](Key key, bool isDown) { _newKeys.emplace_back(key, isDown); });
    frames.Tick(
        this, [this] { BeginFrame(); }, BeforeAllOthers);
}

void EngineInput::BeginFrame() {
    _mousePosition = _pointer;
    _scroll = std::exchange(_newScroll, 0);

    _pressed.clear();
    _released.clear();
    // A key that goes down and up within one frame ends up in both _pressed and _released but not
    // in _held. Repeated downs of a held key add nothing, because the insert fails.
    for (const auto& [key, isDown] : std::exchange(_newKeys, {})) {
        if (isDown && _held.insert(key).second) _pressed.insert(key);
        if (!isDown && _held.erase(key)) _released.insert(key);
    }
    for (Axis& axis : _axes) {
        // The value moves towards the direction by at most 3 a second: after 0.1 s with Right held
        // it is 0.3, not 1.
        const float step = AxisPerSecond * _frames.UnscaledDeltaTime();
        axis.Value = std::clamp(Direction(axis), axis.Value - step, axis.Value + step);
    }

    std::erase_if(_touches, HasLeft);
    for (FrameTouch& touch : _touches) {
        touch.Phase = TouchPhase::Stationary;
        touch.DeltaPosition = {};
    }
    std::vector<Touch> later;
    for (const Touch& touch : std::exchange(_newTouches, {})) {
        // Once one touch of a finger waits, its later ones wait too. Otherwise an Ended right
        // after a takeover from a view would overtake the Moved still queued.
        const bool waits =
            std::any_of(later.begin(), later.end(), [&](const Touch& other) { return other.Id == touch.Id; });
        if (waits || !Apply(touch)) later.push_back(touch);
    }
    _newTouches = std::move(later);
    _touchesOfWorld = _touches;
    std::erase_if(_touchesOfWorld, [](const Touch& touch) { return touch.IsOnView; });
}

// Returns false if the finger has to be shown in its present phase first.
bool EngineInput::Apply(const Touch& touch) {
    const auto present = std::find_if(_touches.begin(), _touches.end(),
                                      [&](const Touch& other) { return other.Id == touch.Id; });
    if (present == _touches.end()) {
        // A touch of an unknown finger that does not begin is dropped, not queued.
        if (touch.Phase == TouchPhase::Began) _touches.push_back({touch, {}});
        return true;
    }
    // BeginFrame has reset older touches to Stationary, so Began or Ended here was set in this
    // very frame and must be seen first.
    if (HasLeft(*present) || present->Phase == TouchPhase::Began) return false;
    if (present->IsOnView && !touch.IsOnView) { // the world takes it over where it is, and then feels it move
        present->IsOnView = false;
        return false;
    }
    // Moves within a frame add up: from 10 to 12 to 15 gives 5.
    const Vector2 way = present->DeltaPosition + (touch.Position - present->Position);
    // A Stationary report must not hide a Moved of the same frame.
    const TouchPhase phase = touch.Phase == TouchPhase::Stationary ? present->Phase : touch.Phase;
    *present = {touch, way};
    present->Phase = phase;
    return true;
}

bool EngineInput::AnyKeyDown() {
    // Looks at _touches, so fingers on views count as well.
    return !_pressed.empty() || std::any_of(_touches.begin(), _touches.end(), [](const Touch& touch) {
        return touch.Phase == TouchPhase::Began;
    });
}

float EngineInput::Direction(const Axis& axis) const {
    const auto isAnyHeld = [this](const Key(&keys)[2]) {
        return _held.contains(keys[0]) || _held.contains(keys[1]);
    };
    return float(isAnyHeld(axis.Positive)) - float(isAnyHeld(axis.Negative));
}

float EngineInput::GetAxis(std::string_view axisName) {
    for (const Axis& axis : _axes)
        if (axis.Name == axisName) return axis.Value;
    return GetAxisRaw(axisName);
}

float EngineInput::GetAxisRaw(std::string_view axisName) {
    for (const Axis& axis : _axes)
        if (axis.Name == axisName) return Direction(axis);
    return axisName == "Mouse ScrollWheel" ? _scroll * ScrollAxisPerStep : 0;
}

} // namespace Palvo
