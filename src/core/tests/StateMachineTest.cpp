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

TEST_F(StateMachineTest, AnExitChoosesWhereItLeads) {
    for (const StateTransition asked : {StateTransition::Safe, StateTransition::Overwrite})
        for (const bool isFirstSlow : {false, true})
            for (const bool isChosenSlow : {false, true}) {
                const auto enter = [this](const char* name, bool isSlow) -> Detail::StateOperations {
                    if (isSlow) return {.Enter = [this, name] { return Slow(name); }};
                    return Plain(name);
                };
                StateMachine<Door> machine(&Loop);
                machine.On(Door::Closed,
                           {.Exit = [&] { Log += "x", machine.ChangeState(Door::Locked, asked); }});
                machine.On(Door::Open, enter("o", isFirstSlow));
                machine.On(Door::Locked, enter("l", isChosenSlow));
                machine.ChangeState(Door::Closed);
                Log.clear();
                machine.ChangeState(Door::Open);
                EXPECT_EQ(machine.IsInTransition(), isChosenSlow);
                Loop.Advance(0.1f);
                EXPECT_EQ(Log, isChosenSlow ? "x(l)" : "x+l");
                EXPECT_EQ(machine.LastState(), Door::Closed);
                machine.ChangeState(Door::None); // and can be left like any other
                EXPECT_EQ(machine.CurrentState(), Door::None);
            }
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
