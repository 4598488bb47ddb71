#include "core/PromiseTimer.h"

#include "core/Errors.h"
#include "core/tests/FakeTime.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct PromiseTimerTest : testing::Test {
    FakeTime Time;
    PromiseTimerRunner Runner{Time};
};

TEST_F(PromiseTimerTest, SettlesWaitsAtTheNextTick) {
    const Promise<> zero = Runner.Wait(nullptr, 0);
    const Promise<> half = Runner.Wait(nullptr, 0.5f);
    const Promise<> failing = Runner.Until(nullptr, []() -> bool { throw Error("broken"); });
    failing.Catch(nullptr, [](const Error&) {});
    Scope scope;
    const Promise<> ownedWait = Runner.Wait(&scope, 0);
    scope.Renew();
    EXPECT_TRUE(zero.IsPending());
    Time.Delta = 0.3f;
    Runner.Tick();
    EXPECT_TRUE(zero.IsResolved());
    EXPECT_TRUE(half.IsPending());
    EXPECT_TRUE(failing.IsRejected());
    Runner.Tick();
    EXPECT_TRUE(half.IsResolved());
    EXPECT_TRUE(ownedWait.IsPending());
}

TEST_F(PromiseTimerTest, ADateComesAlsoWhileTheGameStandsStill) {
    const Promise<> date = Runner.Until(nullptr, Time.Utc + TimeSpan::FromHours(1));
    Runner.Tick();
    EXPECT_TRUE(date.IsPending());
    Time.Utc += TimeSpan::FromHours(1); // the phone was locked
    Runner.Tick();
    EXPECT_TRUE(date.IsResolved());
}

TEST_F(PromiseTimerTest, ParksRegistrationsDuringATick) {
    PromiseTimer timer, other;
    PromiseTimerRunner::Run(timer);
    timer.WaitFor(nullptr, 0).Then(nullptr, [&] {
        PromiseTimerRunner::Stop(timer);
        PromiseTimerRunner::Run(other);
        PromiseTimerRunner::Stop(other); // the last call counts
    });
    Runner.Tick();
    EXPECT_EQ(Runner.TimerCount(), 0u);
}

TEST(PromiseTimerRunner, GoesOnWithTheTimersOfTheOneBefore) {
    FakeTime time;
    PromiseTimer timer;
    PromiseTimerRunner::Run(timer);
    const Promise<> wait = timer.WaitFor(nullptr, 0);
    { PromiseTimerRunner(time).Tick(); }
    PromiseTimerRunner next(time);
    next.Tick();
    EXPECT_TRUE(wait.IsResolved());
}

} // namespace
} // namespace Palvo
