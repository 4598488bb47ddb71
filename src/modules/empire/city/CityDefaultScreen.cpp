#include "modules/empire/city/CityDefaultScreen.h"

#include "modules/empire/buildings/CityEffects.h"
#include "modules/empire/city/CityHudViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void CityDefaultScreen::Enter(EmpireCityState) {
    _needs.Main.SetActiveViews({&_needs.Hud, &_needs.Resources});
    _needs.Effects.Start();
}

void CityDefaultScreen::Exit(EmpireCityState) { _needs.Effects.Stop(); }

} // namespace Palvo
