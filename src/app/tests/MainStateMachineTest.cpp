/*
 * Tests how MainStateMachine switches between modules, with fake modules that write to one shared
 * string. The fixture binds the signals and dialogs, StartMachine adds three inactive modules and
 * then the machine, and the tests fire states and compare the string: + for entering, ~ for
 * opening the wanted screen, - for leaving.
 */
#include "app/MainStateMachine.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "engine/scene/Scene.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/SessionSignals.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

#include <string>

namespace Palvo {
namespace {

// One string for all fake modules, so that it shows the order across them; the fixture's
// constructor clears it for each test.
std::string calls;

struct FakeModule : Component, IGameModule {
    FakeModule(GameState state, const std::string& name) : State(state), Name(name) {}
    GameState ModuleState() const override { return State; }
    SceneObject& ModuleObject() override { return Object(); }
    void SetToInit() override {
        // Throws before it writes, so a module named broken leaves no trace in calls.
        if (Name == "broken") throw Error("no such luck");
        // An exclamation mark stands for a call while the object is inactive, so the comparisons
        // also check that the machine activates a module before SetToInit and keeps it active
        // until SetToNone.
        calls += Object().IsActive() ? "+" + Name : "!";
    }
    void OpenWantedScreen() override { calls += "~" + Name; }
    void SetToNone() override { calls += Object().IsActive() ? "-" + Name : "!"; }
    GameState State;
    std::string Name;
};

struct MainStateMachineTest : testing::Test {
    Frames Loop;
    Scene Start{Loop};
    Container Services;
    GameStateSignal StateSignal;
    ResetSignal Reset;
    FakeDialogService Dialogs;

    MainStateMachineTest() {
        calls.clear();
        Services.Bind<GameStateSignal>().ToInstance(StateSignal);
        Services.Bind<ResetSignal>().ToInstance(Reset);
        Services.Bind<IDialogService>().ToInstance(Dialogs);
    }
    MainStateMachine& StartMachine(const std::string& authentication = "sign-in") {
        for (const auto& [state, name] : {std::pair(GameState::AuthenticationView, authentication),
                                          {GameState::MappingView, "map"},
                                          {GameState::BaseView, "base"}})
            Services.Bind<IGameModule>().ToInstance(
                Start.Add(name, false).Add<FakeModule>(Services, state, name));
        // The modules are bound before this, since the machine enters the first one while it is
        // being added.
        return Start.Add("Main").Add<MainStateMachine>(Services);
    }
};

TEST_F(MainStateMachineTest, SwitchesModulesWithinTheFiring) {
    MainStateMachine& machine = StartMachine();
    EXPECT_EQ(calls, "+sign-in");
    EXPECT_EQ(StateSignal.CurrentState(), GameState::Init);
    StateSignal.Fire(GameState::BaseView);
    StateSignal.Fire(GameState::BaseView);
    StateSignal.Fire(GameState::MappingView);
    // The second BaseView adds just ~base: a module that is already open is not left and entered
    // again.
    EXPECT_EQ(calls, "+sign-in-sign-in+base~base-base+map");
    EXPECT_FALSE(Start.Find("base", Including::Inactive)->IsActive());

    machine.SetToInit();
    calls.clear();
    StateSignal.Fire(GameState::MappingView);
    // SetToInit has brought the machine back to the sign-in module, which is therefore the one
    // that is left.
    EXPECT_EQ(calls, "-sign-in+map");
    machine.SetToNone();
    EXPECT_EQ(Dialogs.LastMessage, "Somehow main game state is none!");
}

TEST_F(MainStateMachineTest, ResetsWhenTheFirstModuleCannotStart) {
    int resets = 0;
    // Subscribed before the start, because the reset is fired while StartMachine runs.
    Reset.Subscribe(nullptr, [&] { ++resets; });
    StartMachine("broken");
    EXPECT_EQ(resets, 1);
    EXPECT_TRUE(Start.Find("broken")->IsActive());
}

} // namespace
} // namespace Palvo
