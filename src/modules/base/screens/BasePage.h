#pragma once

#include "core/Container.h"
#include "modules/base/contracts/IBaseScreen.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

// Shows a view model below the player's resources. It stays behind whatever opens over it. A view model with
// OnOpened(BaseViewState previous) or OnOpened() hears of it, and so does one with OnClosed().
template <class T> class BasePage final : public IBaseScreen {
public:
    BasePage(BaseViewState state, MainUIViewModel& main, T& viewModel, ResourceBarsViewModel& resourceBars)
        : _state(state), _main(main), _viewModel(viewModel), _resourceBars(resourceBars) {}

    BaseViewState State() const override { return _state; }
    void Enter(BaseViewState previous) override {
        if constexpr (requires { _viewModel.OnOpened(previous); })
            _viewModel.OnOpened(previous);
        else if constexpr (requires { _viewModel.OnOpened(); })
            _viewModel.OnOpened();
        _main.SetActiveViews({&_viewModel, &_resourceBars});
    }
    void Exit(BaseViewState) override {
        if constexpr (requires { _viewModel.OnClosed(); }) _viewModel.OnClosed();
    }

private:
    const BaseViewState _state;
    MainUIViewModel& _main;
    T& _viewModel;
    ResourceBarsViewModel& _resourceBars;
};

// Makes a view model, which is bound already, a page of the base.
template <class T> void BindBasePage(Container& container, BaseViewState state) {
    container.Bind<IBaseScreen>().template ToMethod<BasePage<T>>(
        [state](const Container& from) { return from.Create<BasePage<T>>(BaseViewState(state)); });
}

} // namespace Palvo
