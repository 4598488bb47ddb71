#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/map/IMapScreen.h"
#include "modules/map/claim/ILandClaimer.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/session/BackButton.h"
#include "ui/MainCanvases.h"

namespace Palvo {

// The parcel map, and the view model that chooses from it.
template <MappingState state, class T> class LandClaimScreen final : public IMapScreen {
public:
    LandClaimScreen(MainUIViewModel& main, ILandClaimer& landClaimer, T& viewModel,
                    ResourceBarsViewModel& resourceBars, AndroidBackButtonExitAppViewModel& exitQuestion)
        : _main(main), _landClaimer(landClaimer), _viewModel(viewModel), _resourceBars(resourceBars),
          _exitQuestion(exitQuestion) {}

    MappingState State() const override { return state; }
    void Enter(MappingState) override {
        _viewModel.OnOpened();
        // Who must claim land can only leave the game.
        _main.SetActiveViews({&_exitQuestion, &_viewModel, &_resourceBars});
        _landClaimer.OpenParcelMap(_viewModel.GetIsForOutpost()).Then(&_visit, [this] {
            _viewModel.OnLandClaimParcelMapOpened();
        });
    }
    void Exit(MappingState) override {
        _visit.Renew();
        _landClaimer.CloseParcelMap();
    }

private:
    MainUIViewModel& _main;
    ILandClaimer& _landClaimer;
    T& _viewModel;
    ResourceBarsViewModel& _resourceBars;
    AndroidBackButtonExitAppViewModel& _exitQuestion;
    Scope _visit;
};

template <MappingState state, class T> void BindLandClaim(Container& container) {
    container.Bind<IMapScreen>().template To<LandClaimScreen<state, T>>();
}

} // namespace Palvo
