#pragma once

#include "app/contracts/StateMachines.h"
#include "core/StateMachine.h"
#include "engine/scene/Component.h"
#include "foundation/contracts/Signals.h"

#include <string>

namespace Palvo {

class IAuthenticator;
class IBaseViewer;
class ICardDealerModule;
class IDialogService;
class IEmpireCityService;
class IMapper;

// The objects of the five modules, as the start scene has them.
struct ModuleObjects {
    SceneObject* Mapper;
    SceneObject* BaseViewer;
    SceneObject* Authentication;
    SceneObject* CardDealer;
    SceneObject* EmpireCity;
};

// Switches between the modules: it activates the object of the one that is entered, starts its state machine,
// and undoes both when it is left. Everybody else asks for a module by firing GameStateSignal.
class MainStateMachine final : public Component, public IStateMachineBase {
public:
    MainStateMachine(const ModuleObjects& objects, GameStateSignal& changeGameStateSignal,
                     IDialogService& dialogService, ResetSignal& resetSignal);

    StateMachine<GameState>& MainGameStateMachine() { return _machine; }
    GameStateSignal& ChangeGameStateSignal() { return _changeGameStateSignal; }
    void BindSignals();
    void DisableAllModuleObjects();
    void SetToInit() override;
    void SetToNone() override;

protected:
    void Awake() override;

private:
    void ChangeState(GameState state) { _machine.ChangeState(state); }
    void Init_Enter();
    void AuthenticationView_Enter();
    void Enter(SceneObject& object, IStateMachineBase& machine);
    void Exit(SceneObject& object, IStateMachineBase& machine);
    template <class F> void ResetOnFailure(const std::string& name, F&& step);

    ModuleObjects _objects;
    GameStateSignal& _changeGameStateSignal;
    IDialogService& _dialogService;
    ResetSignal& _resetSignal;
    StateMachine<GameState> _machine;

    IMapper* _mapper = nullptr;
    IBaseViewer* _baseViewer = nullptr;
    IAuthenticator* _authenticator = nullptr;
    ICardDealerModule* _cardDealer = nullptr;
    IEmpireCityService* _empireCity = nullptr;
};

} // namespace Palvo
