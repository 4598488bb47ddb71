#include "modules/map/view/MapDefaultScreen.h"

#include "modules/map/hud/BaseViewButtonViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/hud/NearbyButtonViewModel.h"
#include "modules/map/hud/UserProfileButtonViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/session/BackButton.h"
#include "screens/shop/ShopButtonViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void MapDefaultScreen::Enter(MappingState) {
    _needs.Profile.Refresh();
    _needs.Main.SetActiveViews({&_needs.Nearby, &_needs.Base, &_needs.Resources, &_needs.Profile,
                                &_needs.Shop, &_needs.Inventory, &_needs.Outposts, &_needs.Events,
                                &_needs.Empires, &_needs.Objectives, &_needs.ExitQuestion});
}

} // namespace Palvo
