#pragma once

#include "core/DateTime.h"
#include "core/Lifecycle.h"
#include "core/Promise.h"

#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

namespace Palvo {

class ITime;

struct TimeData {
    float ElapsedTime;  // seconds since the wait was made
    float DeltaTime;    // its change since the condition was last asked
    int ElapsedUpdates; // advances of the timer since the wait was made
};

// Holds waits and settles their promises as it is advanced, in the order in which they were made. A condition
// that throws rejects its own wait. Waits end with their owners.
class PromiseTimer {
public:
    using Condition = std::function<bool(const TimeData&)>;

    PromiseTimer();
    PromiseTimer(const PromiseTimer&) = delete;
    ~PromiseTimer(); // leaves the runner

    Promise<> WaitFor(Owner* owner, float seconds);
    Promise<> WaitUntil(Owner* owner, Condition condition);
    Promise<> WaitWhile(Owner* owner, Condition condition);

    void Update(float deltaTime);
    size_t WaitCount() const { return _waits.size(); }

private:
    struct Wait;
    std::vector<std::unique_ptr<Wait>> _waits;
    double _time = 0;
    int _updates = 0;
};

// Advances promise timers once a frame, before everything else. Most code needs no timer of its own:
//
//     _timers.Wait(this, 0.4f).Then(this, [this] { ... });
//     _timers.Until(this, [this] { return _isReady; }).Then(...)
class PromiseTimerRunner final : public ITickable {
public:
    explicit PromiseTimerRunner(ITime& time);
    ~PromiseTimerRunner() override;

    // Of the game: they stand still with it, as while the phone is locked. Whoever waits for a date names it.
    Promise<> Wait(Owner* owner, float seconds) { return _timer.WaitFor(owner, seconds); }
    Promise<> Until(Owner* owner, DateTime date);
    Promise<> Until(Owner* owner, std::function<bool()> condition);
    Promise<> While(Owner* owner, std::function<bool()> condition);

    // Registers a timer with the runner in charge, or with the next one if there is none. During a tick the
    // change comes after it, and the last of several counts.
    static PromiseTimer& Run(PromiseTimer& timer);
    static PromiseTimer& Stop(PromiseTimer& timer);
    static void Reset();

    void Tick() override;
    int TickOrder() const override { return -9999; }
    size_t TimerCount() const;

private:
    friend class PromiseTimer;
    static void Forget(PromiseTimer& timer);

    ITime& _time;
    PromiseTimer _timer;
};

} // namespace Palvo
