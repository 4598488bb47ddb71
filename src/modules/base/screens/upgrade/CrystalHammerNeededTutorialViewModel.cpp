#include "modules/base/screens/upgrade/CrystalHammerNeededTutorialViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

void CrystalHammerNeededTutorialViewModel::ExitAnimationFinished() {
    _baseViewStateSignal.Fire(BaseViewState::HideCrystalHammerMinitutorialAnimation);
}

} // namespace Palvo

#include "moc_CrystalHammerNeededTutorialViewModel.cpp"
