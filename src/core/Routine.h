#pragma once

#include "core/Promise.h"

#include <coroutine>
#include <functional>
#include <memory>
#include <optional>

namespace Palvo {

class Frames;
class Routine;
namespace Detail {
struct RoutinePromise;
}

// What a routine may wait for, besides promises and other routines.
struct NextFrame {};
struct Seconds {
    float Count; // of scaled frame time
};

namespace Detail {

// A running routine with those that it waits for. The frame loop and promises resume the innermost.
class RoutineRun final : public Bond, public std::enable_shared_from_this<RoutineRun> {
public:
    RoutineRun(Frames& frames, Routine routine);
    ~RoutineRun();

    void Start(Owner* owner);
    void Resume();
    void WaitForFrame(std::function<bool()> isOver);
    void WaitForSeconds(float seconds);

    bool IsOver() const { return !_outermost; }

    Promise<> Ended;
    std::coroutine_handle<> Innermost;

private:
    void OnOwnerEnded() override;
    void Destroy();

    Frames& _frames;
    std::coroutine_handle<RoutinePromise> _outermost;
    bool _isRunning = false;
    bool _mustEnd = false;
};

// Waits for something and resumes the routine that asked.
struct FrameAwait {
    std::function<bool()> IsOver;
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<RoutinePromise> handle);
    void await_resume() {}
};
struct SecondsAwait {
    float Count;
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<RoutinePromise> handle);
    void await_resume() {}
};
template <class T> struct PromiseAwait {
    Promise<T> Awaited;
    bool await_ready() const { return !Awaited.IsPending(); }
    void await_suspend(std::coroutine_handle<RoutinePromise> handle);
    T await_resume() {
        if (Awaited.IsRejected()) std::rethrow_exception(Awaited.Failure());
        if constexpr (!std::is_void_v<T>) return Awaited.Value();
    }
};

} // namespace Detail

// Work that spans frames, written as a coroutine:
//
//     Routine MyView::FadeOut() {
//         while (Alpha > 0) {
//             Alpha -= 0.1f;
//             co_await NextFrame{};
//         }
//         co_await Seconds{0.5f};
//         auto answer = co_await _api.Close();
//     }
//     _frames.Run(this, FadeOut());
//
// It starts inside Run, and ends with its owner. A co_await is always a statement of its own, `co_await x;`
// or `auto y = co_await x;`: the compiler gets other forms wrong. `./test` checks that.
class [[nodiscard]] Routine {
public:
    using promise_type = Detail::RoutinePromise;

    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine();

private:
    friend struct Detail::RoutinePromise;
    friend class Detail::RoutineRun;
    explicit Routine(std::coroutine_handle<promise_type> handle) : _handle(handle) {}
    std::coroutine_handle<promise_type> _handle;

public:
    // Waiting for another routine, which runs inside this one.
    bool await_ready() const { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> caller);
    void await_resume();
};

namespace Detail {

struct RoutinePromise {
    struct FinalAwait {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<RoutinePromise> handle) const noexcept;
        void await_resume() const noexcept {}
    };

    Routine get_return_object() {
        return Routine(std::coroutine_handle<RoutinePromise>::from_promise(*this));
    }
    std::suspend_always initial_suspend() const { return {}; }
    FinalAwait final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() { Error = std::current_exception(); }

    FrameAwait await_transform(NextFrame) const {
        return {[] { return true; }};
    }
    SecondsAwait await_transform(Seconds seconds) const { return {seconds.Count}; }
    template <class T> PromiseAwait<T> await_transform(Promise<T> promise) const {
        return {std::move(promise)};
    }
    Routine&& await_transform(Routine&& routine) const { return std::move(routine); }

    RoutineRun* Run = nullptr;
    std::coroutine_handle<RoutinePromise> Caller;
    std::exception_ptr Error;
};

template <class T> void PromiseAwait<T>::await_suspend(std::coroutine_handle<RoutinePromise> handle) {
    handle.promise().Run->Innermost = handle;
    const std::weak_ptr<RoutineRun> run = handle.promise().Run->weak_from_this();
    const auto resume = [run] {
        if (const auto running = run.lock()) running->Resume();
    };
    Awaited.Core()->React(nullptr, [resume](PromiseCore&, PromiseCore&) { resume(); });
}

} // namespace Detail
} // namespace Palvo
