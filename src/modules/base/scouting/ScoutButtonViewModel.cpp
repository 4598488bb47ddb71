#include "modules/base/scouting/ScoutButtonViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "modules/base/battle/attack/EnemyBaseViewModel.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/overlays/WorldButtonViewModel.h"
#include "modules/base/scouting/MatchmakingInterstitialViewModel.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/matchmaking/MatchmakingCutsceneController.h"
#include "screens/matchmaking/MatchmakingOpponentViewModel.h"
#include "screens/matchmaking/OpponentSearch.h"
#include "stores/base/BaseSignals.h"
#include "ui/MainCanvases.h"
#include "ui/contracts/IInterstitialService.h"
#include "ui/toolkit/ButtonLock.h"

namespace Palvo {
namespace {

constexpr float turningSeconds = 0.5f, cardSeconds = 0.75f, fadeSeconds = 0.6f;

} // namespace

ScoutButtonViewModel::ScoutButtonViewModel(const Needs& needs) : _needs(needs) {
    needs.Search.OnGoldCostChanged.Subscribe(this, [this] {
        for (const char* changed : {"ScoutingGoldCost", "CanAfford"}) OnPropertyChanged(changed);
    });
}

int ScoutButtonViewModel::GetScoutingGoldCost() const { return _needs.Search.GoldCost(); }

bool ScoutButtonViewModel::GetCanAfford() const { return _needs.Search.IsAffordable(); }

void ScoutButtonViewModel::SetCanClickScoutingButton(const bool& canClick) {
    if (_valueCanClickScoutingButton == canClick) return;
    _valueCanClickScoutingButton = canClick;
    OnPropertyChanged("CanClickScoutingButton");
    _needs.EnemyBase.SetCanClickAttackButton(canClick);
}

void ScoutButtonViewModel::Stop() {
    _search.Renew();
    _hidden.clear();
    _needs.Globe.Destroy();
    _needs.Opponent.SetIsActive(false);
    SetIsSearching(false);
    SetCanClickScoutingButton(true);
    if (std::exchange(_isLocking, false)) _needs.ButtonLock.UnlockButtons();
}

void ScoutButtonViewModel::OnBackButtonPressed() {
    Stop();
    _needs.WorldButton.OnWorldButtonPressed();
}

void ScoutButtonViewModel::OnScoutButtonClicked() {
    if (_needs.ButtonLock.IsLocked() || !GetCanClickScoutingButton()) return;
    _needs.ButtonLock.LockForAnswer();
    _isLocking = true;
    SetCanClickScoutingButton(false);
    _needs.Search.CanSearch(&_search)
        .Then(&_search, [this](bool canSearch) { canSearch ? TryMatchmake() : Stop(); })
        .Catch(&_search, [this](const std::exception_ptr& error) {
            Log::Exception(error, "ScoutButtonViewModel.OnScoutButtonClicked()");
            Stop();
        });
}

void ScoutButtonViewModel::TryMatchmake() {
    _needs.Interstitials.IncrementTrigger();
    const bool hasSeenOne = _needs.States.CurrentState() == BaseViewState::MatchmakingInterstitial;
    if (!hasSeenOne && _needs.Interstitials.CanShowInterstitial())
        ShowInterstitial();
    else
        Search();
}

// Now and then a picture comes between two searches. The next press goes on from there.
void ScoutButtonViewModel::ShowInterstitial() {
    _needs.Interstitials.GetInterstitial().Then(
        &_search,
        [this](const Ref<InterstitialInfo>& picture) {
            Stop();
            _needs.Interstitial.SetInterstitial(picture);
            _needs.States.Fire(BaseViewState::MatchmakingInterstitial);
        },
        [this](const std::exception_ptr&) { Search(); });
}

void ScoutButtonViewModel::Search() {
    _needs.Opponent.SetIsActive(false);
    _needs.Opponent.SetScaleValue(1);
    SetShowButton(false);
    SetIsSearching(true);
    _hidden = _needs.Main.GetActiveViews();
    _needs.Main.SetActiveViews({this});
    // The search works without it.
    _needs.Globe.SetupGlobe().Catch(&_search, [](const std::exception_ptr& error) {
        Log::Exception(error, "ScoutButtonViewModel: there is no globe");
    });
    _needs.Search.FindOpponent(&_search).Then(
        &_search, [this](const Ref<BaseInfo>& opponent) { Present(opponent); },
        [this](const std::exception_ptr&) { OnFailed(); });
}

void ScoutButtonViewModel::OnFailed() {
    _needs.Main.SetActiveViews(_hidden);
    Stop();
    SetShowButton(true);
}

void ScoutButtonViewModel::Present(const Ref<BaseInfo>& opponent) {
    _needs.States.Fire(BaseViewState::Matchmaking);
    _needs.BaseViewer->Deinitialize();
    _needs.BaseInfo.Fire(opponent);
    _needs.Timers.Wait(&_search, turningSeconds)
        .Then(&_search,
              [this, opponent] {
                  _needs.Globe.SetArrowTargetPositionAndCenterPoint(opponent->MatchedBaseLat,
                                                                    opponent->MatchedBaseLong);
                  SetIsSearching(false);
                  _needs.Opponent.SetupFromBaseInfo(*opponent);
                  _needs.Opponent.SetIsActive(true);
                  return _needs.Timers.Wait(&_search, cardSeconds);
              })
        .Then(&_search,
              [this] {
                  _needs.Opponent.SetFadeOut(true);
                  return _needs.Timers.Wait(&_search, fadeSeconds);
              })
        .Then(&_search, [this] { OpenBase(); });
}

void ScoutButtonViewModel::OpenBase() {
    _needs.LoadingScreen.SetShowFade(true);
    _needs.LoadingScreen.SetShouldShowMatchmakingTransitionClouds(true);
    _needs.States.Fire(BaseViewState::Init);
    Stop();
}

} // namespace Palvo

#include "moc_ScoutButtonViewModel.cpp"
