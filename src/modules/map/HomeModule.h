/*
 * A module that is its own state machine: it reports the map's game state and hands itself out as
 * the machine, so starting and ending it lead straight to the two methods that put up and remove
 * its views.
 */
#pragma once

#include "engine/scene/Component.h"
#include "modules/contracts/IGameModule.h"

namespace Palvo {

class AndroidBackButtonExitAppViewModel;
class HomeViewModel;
class MainUIViewModel;
class ResourceBarsViewModel;

// Stands where the map will be: the screen on which the player arrives.
class HomeModule final : public Component, public IGameModule, public IStateMachineBase {
public:
    HomeModule(MainUIViewModel& mainUIViewModel, HomeViewModel& home, ResourceBarsViewModel& resourceBars,
               AndroidBackButtonExitAppViewModel& exitQuestion)
        : _mainUIViewModel(mainUIViewModel), _home(home), _resourceBars(resourceBars),
          _exitQuestion(exitQuestion) {}

    // Whoever fires GameState::MappingView therefore arrives here.
    GameState ModuleState() const override { return GameState::MappingView; }
    IStateMachineBase& ModuleStateMachine() override { return *this; }
    SceneObject& ModuleObject() override { return Object(); }
    void SetToInit() override;
    void SetToNone() override;

private:
    // Borrowed, not owned: the views have to outlive the module.
    MainUIViewModel& _mainUIViewModel;
    HomeViewModel& _home;
    ResourceBarsViewModel& _resourceBars;
    AndroidBackButtonExitAppViewModel& _exitQuestion;
};

} // namespace Palvo
