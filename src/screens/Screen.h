#pragma once

#include "core/Container.h"
#include "screens/IModuleScreen.h"
#include "screens/IScreen.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

enum class ScreenLook {
    Alone,
    WithResources, // the player's resources stand above it
    Over,          // the screen from which it was opened stays behind it
};

// Shows a view model while its screen is open. One that has OnOpened(), or OnOpened(previous) for the screen
// from which the player comes, hears of it, and so does one that has OnClosed().
template <class T> class ViewModelScreen final : public IScreen {
public:
    ViewModelScreen(std::string_view name, ScreenLook look, MainUIViewModel& main, T& viewModel,
                    ResourceBarsViewModel& resourceBars)
        : _name(name), _look(look), _main(main), _viewModel(viewModel), _resourceBars(resourceBars) {}

    std::string_view Name() const override { return _name; }
    void Enter(std::string_view previous) override {
        if constexpr (requires { _viewModel.OnOpened(previous); })
            _viewModel.OnOpened(previous);
        else if constexpr (requires { _viewModel.OnOpened(); })
            _viewModel.OnOpened();
        if (_look == ScreenLook::Over) return _main.AddView(_viewModel);
        QList<ViewModel*> views{&_viewModel};
        if (_look == ScreenLook::WithResources) views.append(&_resourceBars);
        _main.SetActiveViews(views);
    }
    void Exit(std::string_view) override {
        // A page stays behind what opens over it. Other pages take its place.
        if (_look == ScreenLook::Over) _main.RemoveView(_viewModel);
        if constexpr (requires { _viewModel.OnClosed(); }) _viewModel.OnClosed();
    }

private:
    std::string_view _name;
    ScreenLook _look;
    MainUIViewModel& _main;
    T& _viewModel;
    ResourceBarsViewModel& _resourceBars;
};

// One more screen that shows the same view model.
template <class T>
void BindSameScreen(Container& container, const char* name, ScreenLook look = ScreenLook::Alone) {
    container.Bind<IScreen>().template ToMethod<ViewModelScreen<T>>([name, look](const Container& from) {
        return from.Create<ViewModelScreen<T>>(std::string_view(name), ScreenLook(look));
    });
}

// Makes a view model a screen of the game, in every module that has one of this name:
//
//     BindScreen<PlayerInventoryViewModel>(container, "PlayerInventory", ScreenLook::WithResources);
template <class T>
void BindScreen(Container& container, const char* name, ScreenLook look = ScreenLook::Alone) {
    container.BindSelf<T>();
    BindSameScreen<T>(container, name, look);
}

// Shows view models, the last on top.
template <auto state, class... ViewModels>
class ModuleViewScreen final : public IModuleScreen<decltype(state)> {
public:
    explicit ModuleViewScreen(MainUIViewModel& main, ViewModels&... viewModels)
        : _main(main), _views{&viewModels...} {}

    decltype(state) State() const override { return state; }
    void Enter(decltype(state)) override { _main.SetActiveViews(_views); }

private:
    MainUIViewModel& _main;
    const QList<ViewModel*> _views;
};

// Makes view models, which are bound already, a screen of one module:
//
//     BindScreen<MappingState::AntiCheatPopup, AntiCheatPopupViewModel>(container);
template <auto state, class... ViewModels> void BindScreen(Container& container) {
    container.Bind<IModuleScreen<decltype(state)>>().template To<ModuleViewScreen<state, ViewModels...>>();
}

} // namespace Palvo
