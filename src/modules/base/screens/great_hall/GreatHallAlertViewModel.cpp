#include "modules/base/screens/great_hall/GreatHallAlertViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

void GreatHallAlertViewModel::SetNeedsHouse(const bool& value) {
    _valueNeedsHouse = value;
    Announce("NeedsHouse");
}

void GreatHallAlertViewModel::SetJustWatchedAd(const bool& value) {
    _valueJustWatchedAd = value;
    Announce("JustWatchedAd");
}

void GreatHallAlertViewModel::Announce(const char* name) {
    for (const char* one : {name, "CantGenerateCitizens", "GeneratingCitizen"}) OnPropertyChanged(one);
}

bool GreatHallAlertViewModel::GetCantGenerateCitizens() const {
    return GetNeedsHouse() && !GetJustWatchedAd();
}
bool GreatHallAlertViewModel::GetGeneratingCitizen() const { return !GetNeedsHouse() && !GetJustWatchedAd(); }

void GreatHallAlertViewModel::OnOkButtonPressed() { _baseViewStateSignal.Fire(BaseViewState::TownHall); }

} // namespace Palvo

#include "moc_GreatHallAlertViewModel.cpp"
