#pragma once

#include "foundation/contracts/GameState.h"

namespace Palvo {

class MainViewModel;
class SceneObject;

// What every module's state machine offers to whoever switches modules.
class IStateMachineBase {
public:
    virtual ~IStateMachineBase() = default;
    virtual void SetToInit() = 0; // its initial state
    virtual void SetToNone() = 0; // its idle state
    // Somebody asks for the module while it is on: it opens the screen that its intent names.
    virtual void OpenWantedScreen() {}
};

// A module of the game: one scene object with a state machine of its own. One module is active at a time, and
// whoever is bound as IGameModule takes part.
class IGameModule {
public:
    virtual ~IGameModule() = default;
    virtual GameState ModuleState() const = 0; // by which GameStateSignal asks for it
    virtual SceneObject& ModuleObject() = 0;   // active while the module is
    virtual IStateMachineBase& ModuleStateMachine() = 0;
};

class IAuthenticator : public IGameModule {
public:
    GameState ModuleState() const override { return GameState::AuthenticationView; }
    virtual MainViewModel& ModuleMainViewModel() = 0;
    virtual bool IsLoggedIn() = 0;
};

class ICardDealerModule : public IGameModule {
public:
    GameState ModuleState() const override { return GameState::CardDealerView; }
};

} // namespace Palvo
