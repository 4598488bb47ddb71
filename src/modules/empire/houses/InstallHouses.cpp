/*
 * Registers the view models behind the city's houses: six screens, each under its own name, and
 * the prize wheel as a plain binding.
 */
#include "modules/empire/houses/InstallHouses.h"

#include "modules/empire/houses/BattleStarShipmentViewModel.h"
#include "modules/empire/houses/PrizeWheelViewModel.h"
#include "modules/empire/houses/SpellLabViewModel.h"
#include "modules/empire/houses/SummoningTreeViewModel.h"
#include "modules/empire/houses/TradingHutViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallHouses(Container& container) {
    // No screen of its own: the page of the shipments receives the wheel by reference and offers
    // it as a property.
    container.BindSelf<PrizeWheelViewModel>();
    BindScreen<SpellLabViewModel>(container, "SpellCrafting");
    BindScreen<TradingHutViewModel>(container, "TradingHutView");
    BindScreen<BattleStarShipmentViewModel>(container, "BattleStarShipments");
    BindScreen<SummoningTreeViewModel>(container, "SummoningTree");
    // This screen and the next have the look Over, unlike the four before them.
    BindScreen<SummoningTreeDonateViewModel>(container, "SummoningTreeDonate", ScreenLook::Over);
    BindScreen<SummoningTreeMyRequestViewModel>(container, "SummoningTreeMyRequest", ScreenLook::Over);
}

} // namespace Palvo
