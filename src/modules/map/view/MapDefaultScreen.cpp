#include "modules/map/view/MapDefaultScreen.h"

#include "modules/map/hud/BaseViewButtonViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/hud/MapHud.h"
#include "modules/map/hud/NearbyButtonViewModel.h"
#include "modules/map/notices/MapNews.h"
#include "modules/map/outposts/OutpostButtonViewModel.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/player/UserProfileButtonViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/session/BackButton.h"
#include "screens/shop/ShopButtonViewModel.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void MapDefaultScreen::Enter(MappingState) {
    // Only what was open over the map leaves its buttons in place.
    if (!_main.GetActiveViews().contains(&_hud.Nearby)) _main.RemoveAllViews();
    _bases.HasBase()
        .Catch(&_visit, [](const std::exception&) { return true; })
        .Then(&_visit,
              [this](bool hasBase) { hasBase ? ShowNews() : _signal.Fire(MappingState::LandClaim); });
}

void MapDefaultScreen::ShowNews() {
    _news.BeforeMap().Then(&_visit, [this](const std::optional<MappingState>& news) {
        if (news) return _signal.Fire(*news);
        ShowButtons();
        _news.OnMap().Then(&_visit, [this](const std::optional<MappingState>& more) {
            if (more) _signal.Fire(*more);
        });
    });
}

void MapDefaultScreen::ShowButtons() {
    _hud.Profile.Refresh();
    _main.SetActiveViews({&_hud.Nearby, &_hud.Base, &_hud.Resources, &_hud.Profile, &_hud.Shop,
                          &_hud.Inventory, &_hud.Outposts, &_hud.Events, &_hud.Empires, &_hud.Objectives,
                          &_hud.ExitQuestion});
}

} // namespace Palvo
