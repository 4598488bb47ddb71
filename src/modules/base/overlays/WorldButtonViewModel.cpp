#include "modules/base/overlays/WorldButtonViewModel.h"

#include "core/Log.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IMatchmakingInterstitial.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Travel.h"
#include "ui/contracts/IInterstitialService.h"
#include "ui/toolkit/ButtonLock.h"

namespace Palvo {

WorldButtonViewModel::WorldButtonViewModel(IInterstitialService& interstitialService, Travel& travel,
                                           BaseViewStateSignal& baseViewStateSignal,
                                           const IconFactory& alertIconViewModelFactory,
                                           IMatchmakingInterstitial& matchmakingInterstitial,
                                           ButtonLock& buttonLock)
    : _interstitialService(interstitialService), _travel(travel), _baseViewStateSignal(baseViewStateSignal),
      _matchmakingInterstitial(matchmakingInterstitial), _buttonLock(buttonLock),
      _worldButtonAlertIcon(alertIconViewModelFactory.Create({AlertTypeEnum::LandClaimUnlocked,
                                                              AlertTypeEnum::EmpireChatUpdated,
                                                              AlertTypeEnum::EventsListUpdated})) {}

void WorldButtonViewModel::SetAlertIconActive(const bool& isActive) {
    _valueAlertIconActive = isActive;
    _worldButtonAlertIcon->SetParentOverride(isActive);
    OnPropertyChanged("AlertIconActive");
}

void WorldButtonViewModel::OnWorldButtonPressed() {
    if (_buttonLock.IsLocked()) return;
    _buttonLock.LockButtons();
    if (_baseViewStateSignal.CurrentState() == BaseViewState::MatchmakingInterstitial)
        Log::Event("Interstitial.Skipped.World.(" + _matchmakingInterstitial.PictureName() + ")",
                   "Analytics");
    const auto override = std::exchange(OverrideExitIntent, WorldButtonReturnOverride::None);
    _travel.ToMap(override == WorldButtonReturnOverride::Inbox ? MapEntryIntentEnum::GoToInbox
                                                               : MapEntryIntentEnum::Default);
    _interstitialService.ResetTrigger();
}

} // namespace Palvo

#include "moc_WorldButtonViewModel.cpp"
