#include "core/Routine.h"

#include "core/Frames.h"

namespace Palvo {

Routine::~Routine() {
    if (_handle) _handle.destroy();
}

std::coroutine_handle<> Routine::await_suspend(std::coroutine_handle<promise_type> caller) {
    _handle.promise().Run = caller.promise().Run;
    _handle.promise().Caller = caller;
    return _handle;
}

void Routine::await_resume() {
    if (_handle.promise().Error) std::rethrow_exception(_handle.promise().Error);
}

namespace Detail {

std::coroutine_handle<>
RoutinePromise::FinalAwait::await_suspend(std::coroutine_handle<RoutinePromise> handle) const noexcept {
    if (handle.promise().Caller) return handle.promise().Caller;
    return std::noop_coroutine();
}

void FrameAwait::await_suspend(std::coroutine_handle<RoutinePromise> handle) {
    handle.promise().Run->Innermost = handle;
    handle.promise().Run->WaitForFrame(std::move(IsOver));
}

void SecondsAwait::await_suspend(std::coroutine_handle<RoutinePromise> handle) {
    handle.promise().Run->Innermost = handle;
    handle.promise().Run->WaitForSeconds(Count);
}

RoutineRun::RoutineRun(Frames& frames, Routine routine)
    : _frames(frames), _outermost(std::exchange(routine._handle, nullptr)) {
    _outermost.promise().Run = this;
    Innermost = _outermost;
}

RoutineRun::~RoutineRun() { Destroy(); }

void RoutineRun::Start(Owner* owner) {
    Tie(owner);
    if (_outermost) Resume();
}

void RoutineRun::Resume() {
    if (!_outermost) return;
    const auto keep = shared_from_this();
    _isRunning = true;
    Innermost.resume();
    _isRunning = false;
    if (_mustEnd) {
        Destroy();
    } else if (_outermost.done()) {
        Untie();
        const std::exception_ptr error = _outermost.promise().Error;
        Destroy();
        if (error)
            Ended.Reject(error);
        else
            Ended.Resolve();
    }
}

void RoutineRun::WaitForFrame(std::function<bool()> isOver) {
    _frames._newlyWaiting.push_back({weak_from_this(), std::move(isOver)});
}

void RoutineRun::WaitForSeconds(float seconds) {
    const double end = _frames.Time() + double(seconds);
    WaitForFrame([&frames = _frames, end] { return frames.Time() >= end; });
}

void RoutineRun::OnOwnerEnded() {
    // A routine that ended its own owner goes on to its next wait: it cannot be destroyed while it runs.
    if (_isRunning)
        _mustEnd = true;
    else
        Destroy();
}

void RoutineRun::Destroy() {
    if (const auto handle = std::exchange(_outermost, nullptr)) handle.destroy();
}

} // namespace Detail
} // namespace Palvo
