#pragma once

#include "core/PromiseTimer.h"
#include "core/WorkerPool.h"

#include <chrono>
#include <future>

namespace Palvo {

// Does work beside the frames, on a pool. The promise brings what it returns or throws, in a later frame.
template <class Work>
auto InBackground(WorkerPool& pool, PromiseTimerRunner& timers, Owner* owner, Work work) {
    using Result = std::invoke_result_t<Work&>;
    const auto task = std::make_shared<std::packaged_task<Result()>>(std::move(work));
    const std::shared_future<Result> result = task->get_future();
    pool.Run([task] { (*task)(); });
    const auto isReady = [result] {
        return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    };
    return timers.Until(owner, isReady).Then(owner, [result] { return result.get(); });
}

} // namespace Palvo
