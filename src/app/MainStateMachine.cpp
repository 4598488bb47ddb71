/*
 * Ties each game state to the module that reports it and carries out the switches. Awake enters
 * Init, which subscribes to the signal, deactivates the module objects and asks for
 * AuthenticationView. From then on a fired GameStateSignal arrives in ChangeState, and the
 * callbacks registered in the constructor leave one module and enter the next. A failure in Init
 * or on entering authentication is logged and fires the reset signal.
 */
#include "app/MainStateMachine.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {
namespace {

// Without its first module the game can only begin anew.
template <class F> void ResetOnFailure(ResetSignal& reset, const std::string& name, F&& step) {
    try {
        step();
    } catch (...) {
        // The exception can be read through current_exception only while this handler runs, so it
        // is logged before the reset is fired.
        Log::LogMessage(FullText(std::current_exception()), LogTypeEnum::Exception,
                        "MainStateMachine." + name + "() Failed!");
        reset.Fire();
    }
}

} // namespace

MainStateMachine::MainStateMachine(Every<IGameModule> modules, GameStateSignal& changeGameStateSignal,
                                   IDialogService& dialogService, ResetSignal& resetSignal)
    : _modules(std::move(modules)), _changeGameStateSignal(changeGameStateSignal),
      _dialogService(dialogService), _resetSignal(resetSignal) {
    _machine.On(GameState::Init, {.Enter = [this] { Init_Enter(); }});
    // The callbacks capture the module pointer by value, because the loop variable is gone by the
    // time they run.
    for (IGameModule* module : _modules)
        _machine.On(module->ModuleState(),
                    {.Enter = [this, module] { Enter(*module); }, .Exit = [this, module] { Exit(*module); }});
}

void MainStateMachine::Awake() { _machine.ChangeState(GameState::Init); }

void MainStateMachine::BindSignals() {
    // Init may be entered again; a second subscription would undo changes that happen inside others.
    if (!_changeGameStateSignal.IsSubscribed(this, &MainStateMachine::ChangeState))
        _changeGameStateSignal.Subscribe(this, &MainStateMachine::ChangeState);
}

void MainStateMachine::ChangeState(GameState state) {
    // A request for the current state causes no Exit and Enter: BaseView fired during BaseView
    // only makes that module open its wanted screen.
    if (_machine.CurrentState() != state) return _machine.ChangeState(state);
    for (IGameModule* module : _modules)
        if (module->ModuleState() == state) module->OpenWantedScreen();
}

void MainStateMachine::DisableAllModuleObjects() {
    for (IGameModule* module : _modules) module->ModuleObject().SetActive(false);
}

void MainStateMachine::SetToInit() { _changeGameStateSignal.Fire(GameState::Init); }

void MainStateMachine::SetToNone() {
    _dialogService.DisplayAlert("Error", "Somehow main game state is none!", false, false);
}

void MainStateMachine::Init_Enter() {
    ResetOnFailure(_resetSignal, "Init_Enter", [this] {
        BindSignals();
        DisableAllModuleObjects();
        _machine.ChangeState(GameState::AuthenticationView);
    });
}

void MainStateMachine::Enter(IGameModule& module) {
    const auto enter = [&module] {
        // The object is active before its state machine starts. Exit goes the other way round, so
        // the machine is set to idle while its object is still active.
        module.ModuleObject().SetActive(true);
        module.SetToInit();
    };
    // Only authentication gets the reset; an exception from entering another module leaves this
    // method unhandled.
    if (module.ModuleState() != GameState::AuthenticationView) return enter();
    ResetOnFailure(_resetSignal, "AuthenticationView_Enter", enter);
}

void MainStateMachine::Exit(IGameModule& module) {
    module.SetToNone();
    module.ModuleObject().SetActive(false);
}

} // namespace Palvo
