#pragma once

#include "core/Promise.h"
#include "core/Routine.h"

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace Palvo {

// The frame loop. Each frame runs what other threads posted, then the ticks in ascending order, then the
// routines, then the late ticks. The window's timer advances it by the real clock; tests and tools advance it
// by what they like.
class Frames final {
public:
    // The longest time that one frame stands for: after a pause the game goes on where it was.
    static constexpr float LongestFrame = 0.333f;
    // Ticks of this order and above are late: they run after the routines.
    static constexpr int Late = 10000;

    Frames();
    ~Frames();
    Frames(const Frames&) = delete;

    // One frame of so many unscaled seconds.
    void Advance(float seconds);
    // One frame that lasted since the last call.
    void AdvanceByRealTime();

    // Runs it on the main thread in the next frame. Any thread may call this.
    void Post(std::function<void()> work);

    // Runs it once a frame from the next frame on, in ascending order, equal orders as they were added.
    void Tick(Owner* owner, std::function<void()> tick, int order = 0);

    // Starts a routine now and resumes it each frame. The lambda of the second form is kept as long as it
    // runs.
    Promise<> Run(Owner* owner, Routine routine);
    template <class F>
    requires std::is_invocable_r_v<Routine, F&> Promise<> Run(Owner* owner, F lambda) {
        auto kept = std::make_shared<F>(std::move(lambda));
        return Run(owner, (*kept)()).Finally(nullptr, [kept] {});
    }

    // All times are in seconds.
    float DeltaTime() const { return _unscaledDelta * _timeScale; }
    float UnscaledDeltaTime() const { return _unscaledDelta; }
    double Time() const { return _time; }
    double UnscaledTime() const { return _unscaledTime; }
    double RealtimeSinceStartup() const;
    int FrameCount() const { return _frameCount; }
    float TimeScale() const { return _timeScale; }
    void SetTimeScale(float scale) { _timeScale = scale; }

private:
    friend class Detail::RoutineRun;
    struct Ticking;
    struct Waiting {
        std::weak_ptr<Detail::RoutineRun> Run;
        std::function<bool()> IsOver;
    };
    void RunPosted();
    void AdmitTicks();
    void RunTicks(bool late);
    void ResumeRoutines();

    const std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
    std::chrono::steady_clock::time_point _last = _start;
    float _unscaledDelta = 0;
    float _timeScale = 1;
    double _time = 0;
    double _unscaledTime = 0;
    int _frameCount = 0;

    std::vector<std::shared_ptr<Ticking>> _ticks;
    std::vector<std::shared_ptr<Ticking>> _newTicks;
    std::vector<Waiting> _waiting;
    std::vector<Waiting> _newlyWaiting;
    std::vector<std::shared_ptr<Detail::RoutineRun>> _running;

    std::mutex _postedMutex;
    std::vector<std::function<void()>> _posted;
};

} // namespace Palvo
