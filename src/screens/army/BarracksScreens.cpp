#include "screens/army/BarracksScreens.h"

#include "screens/army/BarracksViewModel.h"
#include "screens/army/IBarracksHandler.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {
namespace {

// Pages that belong to the barracks.
bool IsPageOfBarracks(std::string_view screen) {
    return screen == "SoldierInfo" || screen == "SpellInfo" || screen == "ApplySpeedUpTimer";
}

} // namespace

void BarracksScreen::Enter(std::string_view previous) {
    if (!IsPageOfBarracks(previous)) {
        _barracks.SetLastBaseScreen(previous == "EditingBase" ? previous : "PlayerBaseView");
        _barracks.Initialize();
        _barracks.RecruitTabPressed();
    }
    _main.SetActiveViews({&_barracks, &_resourceBars});
    _barracks.CheckNewCards();
}

void BarracksScreen::Exit(std::string_view) { _barracks.Leave(); }

} // namespace Palvo
