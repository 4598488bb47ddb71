#pragma once

#include "foundation/contracts/GameState.h"

namespace Palvo {

class SceneObject;

// A module of the game. One is active at a time, and whoever is bound as IGameModule takes part. Most derive
// from ModuleMachine.
class IGameModule {
public:
    virtual ~IGameModule() = default;
    virtual GameState ModuleState() const = 0; // by which GameStateSignal asks for it
    virtual SceneObject& ModuleObject() = 0;   // active while the module is
    virtual void SetToInit() = 0;              // it is entered
    virtual void SetToNone() = 0;              // it is left
    // Somebody asks for it while it is on: it opens the screen that its intent names.
    virtual void OpenWantedScreen() {}
};

} // namespace Palvo
