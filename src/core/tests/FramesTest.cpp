#include "core/Frames.h"

#include "core/Errors.h"

#include <gtest/gtest.h>

#include <string>
#include <thread>

namespace Palvo {
namespace {

struct RoutineTest : testing::Test {
    Frames Loop;
    std::string Log;

    Routine Inner(int steps) {
        for (int i = 0; i < steps; ++i) {
            Log += "i";
            co_await NextFrame{};
        }
        if (steps == 0) throw Error("none");
    }
    Routine Outer(Promise<int> answer) {
        Log += "a";
        co_await Inner(2);
        Log += "b";
        auto value = co_await answer;
        Log += std::to_string(value);
        co_await Seconds{1};
        Log += "c";
    }
    Routine Failing() {
        co_await Inner(0);
    }
};

TEST_F(RoutineTest, GoesOnFrameByFrame) {
    const Promise<int> answer;
    const Promise<> ended = Loop.Run(nullptr, Outer(answer));
    EXPECT_EQ(Log, "ai");
    Loop.Advance(0.1f);
    EXPECT_EQ(Log, "aii");
    Loop.Advance(0.1f);
    EXPECT_EQ(Log, "aiib");
    answer.Resolve(5);
    EXPECT_EQ(Log, "aiib5");
    for (int i = 0; i < 9; ++i) Loop.Advance(0.1f);
    EXPECT_EQ(Log, "aiib5");
    Loop.Advance(0.11f);
    EXPECT_EQ(Log, "aiib5c");
    EXPECT_TRUE(ended.IsResolved());
}

TEST_F(RoutineTest, RejectsWithWhatItThrew) {
    EXPECT_EQ(MessageOf(Loop.Run(nullptr, Failing()).Catch(nullptr, [](const Error&) {}).Failure()), "");
    EXPECT_TRUE(Loop.Run(nullptr, Failing()).IsRejected());
}

TEST_F(RoutineTest, EndsWithItsOwnerAlsoFromInside) {
    Scope scope;
    const Promise<int> answer;
    Loop.Run(&scope, Outer(answer));
    Loop.Advance(0.1f);
    scope.Renew();
    Loop.Advance(0.1f);
    answer.Resolve(1);
    EXPECT_EQ(Log, "aii");

    auto suicidal = std::make_unique<Scope>();
    Loop.Run(suicidal.get(), [&]() -> Routine {
        co_await NextFrame{};
        suicidal.reset();
        Log += "last";
        co_await NextFrame{};
        Log += "never";
    });
    for (int i = 0; i < 3; ++i) Loop.Advance(0.1f);
    EXPECT_EQ(Log, "aiilast");
}

TEST(Frames, TicksInOrderAfterWhatWasPosted) {
    Frames loop;
    std::string log;
    Scope scope;
    loop.Tick(nullptr, [&] { log += "b"; });
    loop.Tick(&scope, [&] { log += "c"; });
    loop.Tick(
        nullptr, [&] { log += "a"; }, -9999);
    std::thread([&] { loop.Post([&] { log += "p"; }); }).join();
    loop.Advance(5);
    EXPECT_EQ(loop.DeltaTime(), Frames::LongestFrame);
    scope.Renew();
    loop.Advance(0.1f);
    EXPECT_EQ(log, "pabcab");
}

} // namespace
} // namespace Palvo
