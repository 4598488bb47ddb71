/*
 * Gives modules without content a title, a shared way in and out, and a view model that leads
 * back. PlainModule does the work as a scene component; the two final classes add a title and the
 * contract under which the game asks for them.
 */
#pragma once

#include "app/contracts/StateMachines.h"
#include "engine/scene/Component.h"
#include "engine/views/ViewModel.h"
#include "modules/contracts/GameModules.h"

namespace Palvo {

class GameStateSignal;
class MainUIViewModel;

// Says which part of the game would be here, and leads back.
class PlainModuleViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Title)
public:
    explicit PlainModuleViewModel(GameStateSignal& gameStateSignal) : _gameStateSignal(gameStateSignal) {}
    Q_INVOKABLE void OnBackClicked();

private:
    GameStateSignal& _gameStateSignal;
};

// A module without content.
class PlainModule : public Component, public IStateMachineBase {
public:
    // Keeps the pointer and not a copy of the text, so the title must outlive the module; the
    // string literals passed below do. The two view models are held by reference and must outlive
    // it too.
    PlainModule(const char* title, MainUIViewModel& mainUIViewModel, PlainModuleViewModel& viewModel)
        : _title(title), _mainUIViewModel(mainUIViewModel), _viewModel(viewModel) {}
    void SetToInit() override;
    void SetToNone() override;

private:
    const char* _title;
    MainUIViewModel& _mainUIViewModel;
    PlainModuleViewModel& _viewModel;
};

class PlainCardDealer final : public PlainModule, public ICardDealerModule {
public:
    PlainCardDealer(MainUIViewModel& main, PlainModuleViewModel& viewModel)
        : PlainModule("The card dealer", main, viewModel) {}
    // The module is its own state machine, so whoever asks for one gets the SetToInit and
    // SetToNone of PlainModule.
    IStateMachineBase& ModuleStateMachine() override { return *this; }
};

class PlainEmpireCity final : public PlainModule, public IEmpireCityService {
public:
    PlainEmpireCity(MainUIViewModel& main, PlainModuleViewModel& viewModel)
        : PlainModule("The empire city", main, viewModel) {}
    IStateMachineBase& ModuleStateMachine() override { return *this; }
};

} // namespace Palvo
