#include "modules/base/overlays/WorldButtonViewModel.h"

#include "core/Log.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IMatchmakingInterstitial.h"
#include "protocol/enumerations/Notifications.h"
#include "ui/contracts/IInterstitialService.h"
#include "ui/contracts/ILoadingScreenArt.h"
#include "ui/toolkit/ButtonLock.h"

namespace Palvo {

WorldButtonViewModel::WorldButtonViewModel(
    IInterstitialService& interstitialService, GameStateSignal& gameStateSignal,
    BaseViewStateSignal& baseViewStateSignal, MapEntryIntentSignal& mapEntryIntentSignal,
    const IconFactory& alertIconViewModelFactory, ILoadingScreenArt& loadingScreen,
    IMatchmakingInterstitial& matchmakingInterstitial, ButtonLock& buttonLock)
    : _interstitialService(interstitialService), _gameStateSignal(gameStateSignal),
      _baseViewStateSignal(baseViewStateSignal), _mapEntryIntentSignal(mapEntryIntentSignal),
      _loadingScreen(loadingScreen), _matchmakingInterstitial(matchmakingInterstitial),
      _buttonLock(buttonLock), _worldButtonAlertIcon(alertIconViewModelFactory.Create(
                                   {AlertTypeEnum::LandClaimUnlocked, AlertTypeEnum::EmpireChatUpdated,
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
    _loadingScreen.ShowArt(LoadingScreenArtType::MapView);
    if (std::exchange(OverrideExitIntent, WorldButtonReturnOverride::None) ==
        WorldButtonReturnOverride::Inbox)
        _mapEntryIntentSignal.Fire(MapEntryIntentEnum::GoToInbox);
    _gameStateSignal.Fire(GameState::MappingView);
    _interstitialService.ResetTrigger();
}

} // namespace Palvo

#include "moc_WorldButtonViewModel.cpp"
