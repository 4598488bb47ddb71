/*
 * Runs queued work on a fixed set of threads that share one mutex-guarded queue, and lets
 * AheadWork be done either there or by whoever needs it first.
 */
#include "core/WorkerPool.h"

namespace Palvo {

WorkerPool::WorkerPool(int threads) {
    for (int i = 0; i < threads; ++i) _threads.emplace_back([this] { RunAll(); });
}

WorkerPool::~WorkerPool() {
    {
        const std::lock_guard lock(_mutex);
        _isEnding = true;
        _work.clear();
    }
    _hasNews.notify_all();
    for (std::thread& thread : _threads) thread.join();
}

void WorkerPool::Run(std::function<void()> work) {
    {
        const std::lock_guard lock(_mutex);
        _work.push_back(std::move(work));
    }
    _hasNews.notify_one();
}

void WorkerPool::RunAll() {
    std::unique_lock lock(_mutex);
    while (true) {
        _hasNews.wait(lock, [this] { return _isEnding || !_work.empty(); });
        if (_isEnding) return;
        std::function<void()> work = std::move(_work.front());
        _work.pop_front();
        // Unlocked meanwhile, so that other threads can take work and this work can itself call
        // Run.
        lock.unlock();
        work();
        // Destroys what the work captured before the lock is taken again.
        work = nullptr;
        lock.lock();
    }
}

void AheadWork::TryRun() {
    State expected = State::New;
    // Only one caller gets from New to Running, so the work runs at most once.
    if (!_state.compare_exchange_strong(expected, State::Running)) return;
    try {
        _work();
    } catch (...) {
        _error = std::current_exception();
    }
    _state = State::Done;
    _state.notify_all();
}

void AheadWork::Finish() {
    TryRun();
    for (State state = _state; state != State::Done; state = _state) _state.wait(state);
    if (_error) std::rethrow_exception(_error);
}

} // namespace Palvo
