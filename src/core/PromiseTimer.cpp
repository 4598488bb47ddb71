#include "core/PromiseTimer.h"

#include "core/ITime.h"
#include "core/Log.h"

#include <algorithm>

namespace Palvo {

struct PromiseTimer::Wait final : Bond {
    Wait(Owner* owner, Condition condition, double start, int updates)
        : IsOver(std::move(condition)), Start(start), StartUpdates(updates) {
        Tie(owner);
    }
    void OnOwnerEnded() override { HasEnded = true; }

    Condition IsOver;
    Promise<> Settled;
    double Start;
    float Elapsed = 0;
    int StartUpdates;
    bool HasEnded = false;
};

PromiseTimer::PromiseTimer() = default;

PromiseTimer::~PromiseTimer() { PromiseTimerRunner::Forget(*this); }

Promise<> PromiseTimer::WaitFor(Owner* owner, float seconds) {
    return WaitUntil(owner, [seconds](const TimeData& time) { return time.ElapsedTime >= seconds; });
}

Promise<> PromiseTimer::WaitWhile(Owner* owner, Condition condition) {
    return WaitUntil(owner,
                     [condition = std::move(condition)](const TimeData& time) { return !condition(time); });
}

Promise<> PromiseTimer::WaitUntil(Owner* owner, Condition condition) {
    _waits.push_back(std::make_unique<Wait>(owner, std::move(condition), _time, _updates));
    return _waits.back()->Settled;
}

void PromiseTimer::Update(float deltaTime) {
    _time += double(deltaTime);
    ++_updates;
    // Waits made by a handler come after these and are examined at the next advance.
    std::vector<std::unique_ptr<Wait>> waits = std::exchange(_waits, {});
    std::erase_if(waits, [this](const std::unique_ptr<Wait>& wait) {
        if (wait->HasEnded) return true;
        const float elapsed = float(_time - wait->Start);
        const TimeData data{elapsed, elapsed - wait->Elapsed, _updates - wait->StartUpdates};
        wait->Elapsed = elapsed;
        try {
            if (!wait->IsOver(data)) return false;
        } catch (...) {
            wait->Settled.Reject(std::current_exception());
            return true;
        }
        wait->Settled.Resolve();
        return true;
    });
    waits.insert(waits.end(), std::make_move_iterator(_waits.begin()), std::make_move_iterator(_waits.end()));
    _waits = std::move(waits);
}

namespace {

// Timers outlive a runner: a new container's runner goes on with those of the one before.
struct RegisteredTimers {
    PromiseTimerRunner* Runner = nullptr;
    bool IsTicking = false;
    std::vector<PromiseTimer*> Running;
    std::unordered_map<PromiseTimer*, bool> Parked; // true to run, false to stop

    void Apply(PromiseTimer& timer, bool run) {
        const auto found = std::find(Running.begin(), Running.end(), &timer);
        if (run && found == Running.end()) Running.push_back(&timer);
        if (!run && found != Running.end()) Running.erase(found);
    }
    void Change(PromiseTimer& timer, bool run) {
        if (IsTicking || !Runner)
            Parked[&timer] = run;
        else
            Apply(timer, run);
    }
    void ApplyParked() {
        for (const auto& [timer, run] : std::exchange(Parked, {})) Apply(*timer, run);
    }
};

RegisteredTimers& Timers() {
    static RegisteredTimers timers;
    return timers;
}

} // namespace

PromiseTimerRunner::PromiseTimerRunner(ITime& time) : _time(time) { Timers().Runner = this; }

PromiseTimerRunner::~PromiseTimerRunner() {
    if (Timers().Runner == this) Timers().Runner = nullptr;
}

Promise<> PromiseTimerRunner::Until(Owner* owner, DateTime date) {
    return Until(owner, [this, date] { return date <= _time.NtpUtcTime(); });
}

Promise<> PromiseTimerRunner::Until(Owner* owner, std::function<bool()> condition) {
    return _timer.WaitUntil(owner,
                            [condition = std::move(condition)](const TimeData&) { return condition(); });
}

Promise<> PromiseTimerRunner::While(Owner* owner, std::function<bool()> condition) {
    return _timer.WaitUntil(owner,
                            [condition = std::move(condition)](const TimeData&) { return !condition(); });
}

PromiseTimer& PromiseTimerRunner::Run(PromiseTimer& timer) {
    Timers().Change(timer, true);
    return timer;
}

PromiseTimer& PromiseTimerRunner::Stop(PromiseTimer& timer) {
    Timers().Change(timer, false);
    return timer;
}

void PromiseTimerRunner::Reset() {
    Timers().Parked.clear();
    if (Timers().IsTicking)
        for (PromiseTimer* timer : Timers().Running) Timers().Parked[timer] = false;
    else
        Timers().Running.clear();
}

void PromiseTimerRunner::Forget(PromiseTimer& timer) {
    Timers().Parked.erase(&timer);
    std::replace(Timers().Running.begin(), Timers().Running.end(), &timer,
                 static_cast<PromiseTimer*>(nullptr));
}

size_t PromiseTimerRunner::TimerCount() const { return Timers().Running.size() + _timer.WaitCount(); }

void PromiseTimerRunner::Tick() {
    RegisteredTimers& timers = Timers();
    const auto advance = [this](PromiseTimer& timer) {
        try {
            timer.Update(_time.DeltaTime());
        } catch (...) {
            Log::Exception(std::current_exception(), "PromiseTimerRunner Failed to update a promise timer");
        }
    };
    timers.IsTicking = true;
    advance(_timer);
    for (size_t i = 0; i < timers.Running.size(); ++i)
        if (timers.Running[i]) advance(*timers.Running[i]);
    timers.IsTicking = false;
    std::erase(timers.Running, nullptr);
    timers.ApplyParked();
}

} // namespace Palvo
