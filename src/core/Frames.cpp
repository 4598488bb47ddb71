#include "core/Frames.h"

#include "core/Errors.h"
#include "core/Log.h"

#include <algorithm>

namespace Palvo {

struct Frames::Ticking final : Bond {
    Ticking(Owner* owner, std::function<void()> run, int order) : Run(std::move(run)), Order(order) {
        Tie(owner);
    }
    void OnOwnerEnded() override { HasEnded = true; }
    std::function<void()> Run;
    int Order;
    bool HasEnded = false;
};

Frames::Frames() = default;
Frames::~Frames() = default;

void Frames::AdvanceByRealTime() {
    const auto now = std::chrono::steady_clock::now();
    Advance(std::chrono::duration<float>(now - _last).count());
    _last = now;
}

void Frames::Advance(float seconds) {
    _unscaledDelta = std::clamp(seconds, 0.f, LongestFrame);
    _time += double(DeltaTime());
    _unscaledTime += double(_unscaledDelta);
    ++_frameCount;
    RunPosted();
    AdmitTicks();
    RunTicks(false);
    ResumeRoutines();
    RunTicks(true);
}

void Frames::Post(std::function<void()> work) {
    const std::lock_guard lock(_postedMutex);
    _posted.push_back(std::move(work));
}

void Frames::Tick(Owner* owner, std::function<void()> tick, int order) {
    _newTicks.push_back(std::make_shared<Ticking>(owner, std::move(tick), order));
}

Promise<> Frames::Run(Owner* owner, Routine routine) {
    const auto run = std::make_shared<Detail::RoutineRun>(*this, std::move(routine));
    const Promise<> ended = run->Ended;
    run->Start(owner);
    if (!run->IsOver()) _running.push_back(run);
    return ended;
}

double Frames::RealtimeSinceStartup() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - _start).count();
}

void Frames::RunPosted() {
    std::vector<std::function<void()>> posted;
    {
        const std::lock_guard lock(_postedMutex);
        posted.swap(_posted);
    }
    for (const std::function<void()>& work : posted) {
        try {
            work();
        } catch (...) {
            Log::Exception(std::current_exception(), "Frames.RunPosted() Failed!");
        }
    }
}

void Frames::AdmitTicks() {
    for (std::shared_ptr<Ticking>& tick : std::exchange(_newTicks, {})) {
        const auto place =
            std::upper_bound(_ticks.begin(), _ticks.end(), tick->Order,
                             [](int order, const auto& other) { return order < other->Order; });
        _ticks.insert(place, std::move(tick));
    }
}

void Frames::RunTicks(bool late) {
    bool hasEnded = false;
    for (const std::shared_ptr<Ticking>& tick : _ticks) {
        if ((tick->Order >= Late) != late) continue;
        if (tick->HasEnded) {
            hasEnded = true;
            continue;
        }
        try {
            tick->Run();
        } catch (...) {
            Log::Exception(std::current_exception(), "Frames.RunTicks() Failed!");
        }
    }
    if (hasEnded) std::erase_if(_ticks, [](const auto& tick) { return tick->HasEnded; });
}

void Frames::ResumeRoutines() {
    _waiting.insert(_waiting.end(), std::make_move_iterator(_newlyWaiting.begin()),
                    std::make_move_iterator(_newlyWaiting.end()));
    _newlyWaiting.clear();
    // What a routine waits for next comes with the next frame.
    std::vector<Waiting> waiting = std::exchange(_waiting, {});
    std::erase_if(waiting, [](Waiting& wait) {
        const std::shared_ptr<Detail::RoutineRun> run = wait.Run.lock();
        if (!run || run->IsOver()) return true;
        if (!wait.IsOver()) return false;
        run->Resume();
        return true;
    });
    _waiting = std::move(waiting);
    std::erase_if(_running, [](const auto& run) { return run->IsOver(); });
}

} // namespace Palvo
