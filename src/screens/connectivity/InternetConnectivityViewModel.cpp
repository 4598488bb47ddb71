#include "screens/connectivity/InternetConnectivityViewModel.h"

#include "api/contracts/IRequestInfoService.h"
#include "core/ITime.h"
#include "engine/views/Writing.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IInternetConnectivityService.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/SessionSignals.h"
#include "screens/Navigator.h"

namespace Palvo {

InternetConnectivityViewModel::InternetConnectivityViewModel(
    IInternetConnectivityService& internetConnectivityService, ITime& time, PlannedResetSignal& resetSignal,
    GameStateSignal& gameStateSignal, NoInternetConnectionSignal& noInternetConnectionSignal,
    ITutorialService& tutorialService, IRequestInfoService& requestInfoService, Navigator& navigator)
    : _internetConnectivityService(internetConnectivityService), _time(time), _resetSignal(resetSignal),
      _gameStateSignal(gameStateSignal), _tutorialService(tutorialService),
      _requestInfoService(requestInfoService), _navigator(navigator) {
    noInternetConnectionSignal.Subscribe(this, &InternetConnectivityViewModel::OnNoInternetConnectionSignal);
}

void InternetConnectivityViewModel::OnNoInternetConnectionSignal() {
    SetButtonIsActive(false);
    SetScreenIsActive(true);
}

void InternetConnectivityViewModel::Update() {
    _timeElapsed += _time.DeltaTime();
    if (_timeElapsed < 5) return;
    _timeElapsed = 0;
    _internetConnectivityService.CheckConnection().Then(this, [this](bool isConnected) {
        if (isConnected) {
            // Nobody can go on without the manifest.
            if (GetScreenIsActive())
                _requestInfoService.GetBaseApiUri().Then(
                    this, [this](const Ref<ApiRoute>&) { SetButtonIsActive(GetScreenIsActive()); });
            return;
        }
        _internetConnectivityService.ShowSlowNetworkWarning();
        _internetConnectivityService.CheckConnection().Then(this, [this](bool isConnectedNow) {
            if (!isConnectedNow && !_navigator.IsFighting()) SetScreenIsActive(true);
        });
    });
}

void InternetConnectivityViewModel::OnRetryButtonPressed() {
    if (IsPlayerWriting()) return Dismiss(); // a new start would lose it
    const GameState state = _gameStateSignal.CurrentState();
    const bool isInTutorial = _tutorialService.IsInTutorial();
    if (state == GameState::Init || state == GameState::AuthenticationView || isInTutorial)
        _resetSignal.Fire();
    if (!isInTutorial) Dismiss();
}

void InternetConnectivityViewModel::Dismiss() {
    SetScreenIsActive(false);
    SetButtonIsActive(false);
}

SlowNetworkWarningViewModel::SlowNetworkWarningViewModel(
    IInternetConnectivityService& internetConnectivityService) {
    SetIsActive(internetConnectivityService.HasSlowNetworkWarning());
    internetConnectivityService.OnSlowNetworkWarningChanged.Subscribe(
        this, [this](bool isSlow) { SetIsActive(isSlow); });
}

} // namespace Palvo

#include "moc_InternetConnectivityViewModel.cpp"
