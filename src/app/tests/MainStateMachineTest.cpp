#include "app/MainStateMachine.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "engine/scene/Scene.h"
#include "modules/base/data/tests/NoBaseViewer.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

#include <string>

namespace Palvo {
namespace {

std::string calls;

template <class Contract> struct FakeModule : Component, Contract, IStateMachineBase {
    explicit FakeModule(const std::string& name) : Name(name) {}
    IStateMachineBase& ModuleStateMachine() override { return *this; }
    void SetToInit() override {
        if (Name == "broken") throw Error("no such luck");
        calls += Object().IsActive() ? "+" + Name : "!";
    }
    void SetToNone() override { calls += Object().IsActive() ? "-" + Name : "!"; }
    std::string Name;
};
struct FakeAuthenticator : FakeModule<IAuthenticator> {
    using FakeModule::FakeModule;
    MainViewModel& ModuleMainViewModel() override { throw Error("It has no screens"); }
    bool IsLoggedIn() override { return false; }
};
struct FakeMapper : FakeModule<IMapper> {
    FakeMapper() : FakeModule("map") {}
    SceneObject& MapperObject() override { return Object(); }
};
struct FakeBaseViewer : FakeModule<NoBaseViewer> {
    FakeBaseViewer() : FakeModule("base") {}
    void Deinitialize() override { calls += "(released)"; }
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
        const auto module = [this](const char* name) { return &Start.Add(name, false); };
        const ModuleObjects objects{module("Map"), module("Base"), module("Authentication"), module("Cards"),
                                    module("City")};
        objects.Mapper->Add<FakeMapper>(Services);
        objects.BaseViewer->Add<FakeBaseViewer>(Services);
        objects.Authentication->Add<FakeAuthenticator>(Services, authentication);
        objects.CardDealer->Add<FakeModule<ICardDealerModule>>(Services, std::string("cards"));
        objects.EmpireCity->Add<FakeModule<IEmpireCityService>>(Services, std::string("city"));
        return Start.Add("Main").Add<MainStateMachine>(Services, objects);
    }
};

TEST_F(MainStateMachineTest, SwitchesModulesWithinTheFiring) {
    MainStateMachine& machine = StartMachine();
    EXPECT_EQ(calls, "+sign-in");
    EXPECT_EQ(StateSignal.CurrentState(), GameState::Init);
    StateSignal.Fire(GameState::BaseView);
    StateSignal.Fire(GameState::BaseView);
    StateSignal.Fire(GameState::MappingView);
    StateSignal.Fire(GameState::EmpireCityView);
    StateSignal.Fire(GameState::CardDealerView);
    EXPECT_EQ(calls, "+sign-in-sign-in+base-base(released)+map-map+city-city+cards");
    EXPECT_FALSE(Start.Find("City", Including::Inactive)->IsActive());

    machine.SetToInit();
    calls.clear();
    StateSignal.Fire(GameState::MappingView);
    EXPECT_EQ(calls, "-sign-in+map");
    machine.SetToNone();
    EXPECT_EQ(Dialogs.LastMessage, "Somehow main game state is none!");
}

TEST_F(MainStateMachineTest, ResetsWhenTheFirstModuleCannotStart) {
    int resets = 0;
    Reset.Subscribe(nullptr, [&] { ++resets; });
    StartMachine("broken");
    EXPECT_EQ(resets, 1);
    EXPECT_TRUE(Start.Find("Authentication")->IsActive());
}

} // namespace
} // namespace Palvo
