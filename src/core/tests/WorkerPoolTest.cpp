#include "core/WorkerPool.h"

#include <gtest/gtest.h>

#include <future>
#include <stdexcept>

namespace Palvo {
namespace {

TEST(WorkerPool, LetsWorkWaitForOtherWorkEvenOnOneThread) {
    WorkerPool pool(1);
    std::promise<std::string> result;
    pool.Run([&] {
        std::string text = "not done";
        const auto ahead = std::make_shared<AheadWork>([&text] { text = "done"; });
        const auto failing = std::make_shared<AheadWork>([] { throw std::runtime_error(", then failed"); });
        AheadWork::RunAhead(pool, ahead);
        AheadWork::RunAhead(pool, failing);
        ahead->Finish();
        try {
            failing->Finish();
        } catch (const std::runtime_error& error) {
            text += error.what();
        }
        result.set_value(text);
    });
    EXPECT_EQ(result.get_future().get(), "done, then failed");
}

TEST(WorkerPool, DoesNotBeginWhatWasCancelled) {
    int runs = 0;
    const auto work = std::make_shared<AheadWork>([&runs] { ++runs; });
    EXPECT_TRUE(work->Cancel());
    EXPECT_FALSE(work->Cancel());
    {
        WorkerPool pool(1);
        AheadWork::RunAhead(pool, work);
        std::promise<void> isReached;
        pool.Run([&isReached] { isReached.set_value(); });
        isReached.get_future().wait();
    }
    EXPECT_EQ(runs, 0);
}

} // namespace
} // namespace Palvo
