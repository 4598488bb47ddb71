#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/map/IMapScreen.h"

namespace Palvo {

class MainUIViewModel;
struct MapHud;
class MapNews;

// The plain map with its buttons. News comes first.
class MapDefaultScreen final : public IMapScreen {
public:
    MapDefaultScreen(MappingStateSignal& signal, MainUIViewModel& main, MapHud& hud, MapNews& news)
        : _signal(signal), _main(main), _hud(hud), _news(news) {}

    MappingState State() const override { return MappingState::Default; }
    void Enter(MappingState previous) override;
    void Exit(MappingState) override { _visit.Renew(); }

private:
    void ShowButtons();

    MappingStateSignal& _signal;
    MainUIViewModel& _main;
    MapHud& _hud;
    MapNews& _news;
    Scope _visit; // a late answer opens nothing over another screen
};

} // namespace Palvo
