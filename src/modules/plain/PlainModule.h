#pragma once

#include "engine/scene/Component.h"
#include "engine/views/ViewModel.h"
#include "screens/IGameModule.h"

namespace Palvo {

class MainUIViewModel;
class Travel;

// Says which part of the game would be here, and leads back.
class PlainModuleViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Title)
public:
    explicit PlainModuleViewModel(Travel& travel) : _travel(travel) {}
    Q_INVOKABLE void OnBackClicked();

private:
    Travel& _travel;
};

// A module without content.
class PlainModule final : public Component, public IGameModule {
public:
    PlainModule(GameState state, const char* title, MainUIViewModel& mainUIViewModel,
                PlainModuleViewModel& viewModel)
        : _state(state), _title(title), _mainUIViewModel(mainUIViewModel), _viewModel(viewModel) {}

    GameState ModuleState() const override { return _state; }
    SceneObject& ModuleObject() override { return Object(); }
    void SetToInit() override;
    void SetToNone() override;

private:
    GameState _state;
    const char* _title;
    MainUIViewModel& _mainUIViewModel;
    PlainModuleViewModel& _viewModel;
};

} // namespace Palvo
