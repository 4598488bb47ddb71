#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/map/IMapScreen.h"

namespace Palvo {

class IPlayerBaseInfoProvider;
class MainUIViewModel;
struct MapHud;
class MapNews;

// The plain map with its buttons. News comes first, and before all a base of one's own.
class MapDefaultScreen final : public IMapScreen {
public:
    MapDefaultScreen(MappingStateSignal& signal, MainUIViewModel& main, MapHud& hud, MapNews& news,
                     IPlayerBaseInfoProvider& bases)
        : _signal(signal), _main(main), _hud(hud), _news(news), _bases(bases) {}

    MappingState State() const override { return MappingState::Default; }
    void Enter(MappingState previous) override;
    void Exit(MappingState) override { _visit.Renew(); }

private:
    void ShowNews();
    void ShowButtons();

    MappingStateSignal& _signal;
    MainUIViewModel& _main;
    MapHud& _hud;
    MapNews& _news;
    IPlayerBaseInfoProvider& _bases;
    Scope _visit; // a late answer opens nothing over another screen
};

} // namespace Palvo
