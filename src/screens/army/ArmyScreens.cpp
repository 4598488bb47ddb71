#include "screens/army/ArmyScreens.h"

#include "foundation/AttributionEvents.h"
#include "screens/army/BarracksViewModel.h"
#include "screens/army/SoldierInfoViewModel.h"
#include "screens/army/TrainingGroundViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void BarracksScreen::Enter(std::string_view previous) {
    if (previous != "SoldierInfo" && previous != "SpellInfo" && previous != "ApplySpeedUpTimer") {
        _barracks.SetLastBaseScreen(previous == "EditingBase" ? previous : "PlayerBaseView");
        _barracks.Initialize();
        _barracks.RecruitTabPressed();
    }
    _main.SetActiveViews({&_barracks, &_resourceBars});
    _barracks.CheckNewCards();
}

void BarracksScreen::Exit(std::string_view) { _barracks.Leave(); }

void TrainingGroundScreen::Enter(std::string_view previous) {
    using ExitIntent = TrainingGroundViewModel::ExitIntent;
    if (previous != "TroopUpgrade" && previous != "TroopUpgrading")
        _trainingGround.CurrentExitIntent =
            previous == "EditingBase" ? ExitIntent::BaseViewEditingBase : ExitIntent::BaseViewDefault;
    _trainingGround.AllTroopsTabPressed();
    _main.SetActiveViews({&_trainingGround, &_resourceBars});
    AttributionEvents::Log("TrainingGroundOpened");
}

void SoldierInfoScreen::Enter(std::string_view) {
    _soldierInfo.Refresh(Name() == "TroopUpgrade");
    _main.AddView(_soldierInfo);
}

void SoldierInfoScreen::Exit(std::string_view) { _main.RemoveView(_soldierInfo); }

} // namespace Palvo
