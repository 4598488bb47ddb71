#include "core/StateMachine.h"

#include "core/Errors.h"
#include "core/ViewLog.h"

#include <gtest/gtest.h>

#include <string>

namespace Palvo {
namespace {

ENUMERATION(Door, None, Closed, Open, Locked)

struct StateMachineTest : testing::Test {
    Frames Loop;
    StateMachine<Door> Machine{&Loop};
    std::string Log;

    Detail::StateOperations Plain(const std::string& name) {
        return {.Enter = [this, name] { Log += "+" + name; }, .Exit = [this, name] { Log += "-" + name; }};
    }
    Routine Slow(std::string text) {
        Log += "(";
        co_await NextFrame{};
        Log += text + ")";
    }
};

TEST_F(StateMachineTest, ChangesWithinTheCall) {
    Scope scope;
    ViewLog::OnViewEntered().Subscribe(&scope, [&](const std::string& view) { Log += "[" + view + "]"; });
    Machine.On(Door::None, Plain("n"));
    Machine.On(Door::Closed, {.Enter = [this] { Log += "c", Machine.ChangeState(Door::Open), Log += "!"; }});
    Machine.On(Door::Open, Plain("o"));
    Machine.ChangeState(Door::None);
    Machine.ChangeState(Door::None);
    Machine.ChangeState(Door::Closed);
    EXPECT_EQ(Log, "+n-n[Door - Closed]c[Door - Open]+o!");
    EXPECT_EQ(Machine.CurrentState(), Door::Open);
    EXPECT_EQ(Machine.LastState(), Door::Closed);
    EXPECT_THROW(Machine.ChangeState(Door(9)), std::invalid_argument);
}

TEST_F(StateMachineTest, QueuesOrOverwritesWhileATransitionSpansFrames) {
    Machine.On(Door::Closed, {.Enter = [this] { return Slow("c"); }, .Exit = [this] { return Slow("x"); }});
    Machine.On(Door::Open, Plain("o"));
    Machine.On(Door::Locked, Plain("l"));
    Machine.ChangeState(Door::Closed);
    Machine.ChangeState(Door::Open); // waits for the end of the enter
    EXPECT_TRUE(Machine.IsInTransition());
    EXPECT_EQ(Log, "(");
    Loop.Advance(0.1f);
    EXPECT_EQ(Log, "(c)(");
    Machine.ChangeState(Door::Locked); // replaces the target of the exit
    Loop.Advance(0.1f);
    EXPECT_EQ(Log, "(c)(x)+l");
    EXPECT_FALSE(Machine.IsInTransition());

    Log.clear();
    Machine.ChangeState(Door::Closed);
    Machine.ChangeState(Door::Open, StateTransition::Overwrite);
    for (int i = 0; i < 3; ++i) Loop.Advance(0.1f);
    EXPECT_EQ(Log, "-l((x)+o"); // the enter of Closed never ended
}

TEST_F(StateMachineTest, StaysUsableAfterAFailedRoutine) {
    Machine.On(Door::Closed, {.Enter = [this]() -> Routine {
                   co_await NextFrame{};
                   throw Error("broken");
               }});
    Machine.ChangeState(Door::Closed);
    Loop.Advance(0.1f);
    Machine.ChangeState(Door::Open);
    EXPECT_EQ(Machine.CurrentState(), Door::Open);
}

} // namespace
} // namespace Palvo
