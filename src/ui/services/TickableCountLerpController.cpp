/*
 * Moves a number from a start to an end over a given time, handing the steps to a setter and
 * resolving a promise at the end. CountTo wraps a request in a Counting and appends it to a list.
 * Tick advances the countings in that list by the frame's time and then drops those that are over,
 * so nothing moves between ticks. The int32_t overload goes through the Decimal one.
 */
#include "ui/services/TickableCountLerpController.h"

#include "core/ITime.h"

#include <algorithm>

namespace Palvo {

class TickableCountLerpController::Counting final : Bond {
public:
    Counting(Owner* owner, std::function<void(Decimal)> setValue, Decimal start, Decimal end, float duration)
        : _setValue(std::move(setValue)), _start(start), _end(end), _duration(duration) {
        Tie(owner);
    }

    bool IsOver() const { return _isOver; }

    void Advance(float deltaTime) {
        _elapsed += deltaTime;
        // With a time of 0 the comparison fails and the share is 1, without a division. After 0.5
        // of 2 seconds the share is 0.25, so a count from 10 to 20 sets 12.5.
        const float share = _elapsed < _duration ? std::max(_elapsed / _duration, 0.f) : 1;
        Set(_start + (_end - _start) * Decimal(share));
        // The setter may have ended the owner, in which case Done stays unresolved. Equal start
        // and end finish on the first step, whatever the duration.
        if (_isOver || (share < 1 && _start != _end)) return;
        _isOver = true;
        // The last step calls the setter a second time, with _end itself instead of a value
        // computed from the share.
        Set(_end);
        Done.Resolve();
    }

    Promise<> Done;

private:
    void OnOwnerEnded() override { _isOver = true, _setValue = nullptr; }

    // A setter that fails does not stop the counting, which others wait for.
    void Set(Decimal value) const {
        try {
            // Calls a copy, because a setter that ends the owner makes OnOwnerEnded clear
            // _setValue during the call.
            if (const auto setValue = _setValue) setValue(value);
        } catch (const std::exception&) {
        }
    }

    std::function<void(Decimal)> _setValue;
    const Decimal _start, _end;
    const float _duration;
    float _elapsed = 0;
    bool _isOver = false;
};

Promise<> TickableCountLerpController::CountTo(Owner* owner, std::function<void(int32_t)> setValue,
                                               int32_t startingValue, int32_t desiredValue,
                                               float timeToTake) {
    return CountTo(
        owner,
        [setValue = std::move(setValue)](Decimal value) { setValue(int32_t(value.Ceiling().ToInt64())); },
        Decimal(startingValue), Decimal(desiredValue), timeToTake);
}

Promise<> TickableCountLerpController::CountTo(Owner* owner, std::function<void(Decimal)> setValue,
                                               Decimal startingValue, Decimal desiredValue,
                                               float timeToTake) {
    _countings.push_back(
        std::make_shared<Counting>(owner, std::move(setValue), startingValue, desiredValue, timeToTake));
    return _countings.back()->Done;
}

// A setter may call CountTo and make the vector reallocate, so the loop goes by index and holds
// its own shared_ptr to the counting it advances.
void TickableCountLerpController::Tick() {
    // Those that a setter starts meanwhile begin in the next frame.
    for (size_t i = 0, count = _countings.size(); i < count; ++i)
        if (const auto counting = _countings[i]; !counting->IsOver()) counting->Advance(_time.DeltaTime());
    std::erase_if(_countings, [](const auto& counting) { return counting->IsOver(); });
}

} // namespace Palvo
