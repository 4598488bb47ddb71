#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace Palvo {

// Threads for work that would hold up a frame. It begins in the order in which it was given.
class WorkerPool {
public:
    explicit WorkerPool(int threads);
    // Waits for the work that has begun; the rest is dropped.
    ~WorkerPool();

    void Run(std::function<void()> work);

private:
    void RunAll();

    std::mutex _mutex;
    std::condition_variable _hasNews;
    std::deque<std::function<void()>> _work;
    bool _isEnding = false;
    std::vector<std::thread> _threads;
};

// Work that a pool may do ahead. Whoever needs it done does it on the spot if nobody has begun, so that work
// on a pool can wait for other work on the same pool, however few its threads are.
class AheadWork {
public:
    explicit AheadWork(std::function<void()> work) : _work(std::move(work)) {}

    static void RunAhead(WorkerPool& pool, const std::shared_ptr<AheadWork>& work) {
        pool.Run([work] { work->TryRun(); });
    }
    // Returns when the work is done, and throws what it threw.
    void Finish();
    // Sees to it that the work does not begin. Returns false if it has begun.
    bool Cancel() {
        State expected = State::New;
        return _state.compare_exchange_strong(expected, State::Done);
    }

private:
    enum class State { New, Running, Done };
    void TryRun();

    std::function<void()> _work;
    std::exception_ptr _error;
    std::atomic<State> _state = State::New;
};

} // namespace Palvo
