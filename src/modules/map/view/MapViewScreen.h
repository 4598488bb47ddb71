#pragma once

#include "core/Container.h"
#include "modules/map/IMapScreen.h"
#include "ui/MainCanvases.h"

namespace Palvo {

// A screen that only shows view models, the last on top.
template <MappingState state, class... ViewModels> class MapViewScreen final : public IMapScreen {
public:
    explicit MapViewScreen(MainUIViewModel& main, ViewModels&... viewModels)
        : _main(main), _views{&viewModels...} {}

    MappingState State() const override { return state; }
    void Enter(MappingState) override { _main.SetActiveViews(_views); }

private:
    MainUIViewModel& _main;
    const QList<ViewModel*> _views;
};

template <MappingState state, class... ViewModels> void BindMapScreen(Container& container) {
    container.Bind<IMapScreen>().template To<MapViewScreen<state, ViewModels...>>();
}

} // namespace Palvo
