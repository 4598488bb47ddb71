#pragma once

#include "core/Container.h"
#include "core/StateMachine.h"
#include "engine/scene/Component.h"
#include "screens/IGameModule.h"

namespace Palvo {

class IDialogService;
struct ResetSignal;

// Switches between the modules: it activates the object of the one that is entered, starts its state machine,
// and undoes both when it is left. Everybody else asks for a module by firing GameStateSignal.
class MainStateMachine final : public Component {
public:
    MainStateMachine(Every<IGameModule> modules, GameStateSignal& changeGameStateSignal,
                     IDialogService& dialogService, ResetSignal& resetSignal);

    StateMachine<GameState>& MainGameStateMachine() { return _machine; }
    GameStateSignal& ChangeGameStateSignal() { return _changeGameStateSignal; }
    void BindSignals();
    void DisableAllModuleObjects();
    void SetToInit();
    void SetToNone();

protected:
    void Awake() override;

private:
    void ChangeState(GameState state);
    void Init_Enter();
    void Enter(IGameModule& module);
    void Exit(IGameModule& module);

    Every<IGameModule> _modules;
    GameStateSignal& _changeGameStateSignal;
    IDialogService& _dialogService;
    ResetSignal& _resetSignal;
    StateMachine<GameState> _machine;
};

} // namespace Palvo
