#include "modules/map/matchmaking/MatchmakingViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/MappingState.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Travel.h"
#include "screens/army/ArmyFrameSubViewModel.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/matchmaking/MatchmakingCutsceneController.h"
#include "screens/matchmaking/MatchmakingOpponentViewModel.h"
#include "screens/matchmaking/OpponentSearch.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {
namespace {

constexpr float cardSeconds = 0.625f, tutorialCardSeconds = 1.75f;
constexpr float longestAnimation = 4; // a view that says nothing of its end keeps nobody for longer

Ref<BaseInfo> TutorialOpponent() {
    const auto opponent = std::make_shared<BaseInfo>();
    opponent->TileX = opponent->TileY = opponent->ParcelID = 1;
    opponent->BaseID = "fakeId";
    opponent->EntryIntent = EntryIntentEnum::EnemyBaseView;
    opponent->MatchedPlayer = "Tarvek-Oru";
    opponent->MatchedAvatar = 1;
    opponent->MatchedCityName = "Austin, TX";
    opponent->MatchedCountry = "USA";
    opponent->MatchedBaseLong = -97.77f;
    opponent->MatchedBaseLat = 30.44f;
    return opponent;
}

} // namespace

MatchmakingViewModel::MatchmakingViewModel(const Needs& needs)
    : _needs(needs), _barracksIcon(needs.AlertIcons.Create({AlertTypeEnum::NewTroopDiscovered})),
      _scoutIcon(needs.AlertIcons.Create({})) {
    needs.Search.OnGoldCostChanged.Subscribe(this, [this] {
        for (const char* changed : {"GoldCost", "CanAfford"}) OnPropertyChanged(changed);
    });
}

int MatchmakingViewModel::GetGoldCost() const { return GetIsInTutorial() ? 0 : _needs.Search.GoldCost(); }

bool MatchmakingViewModel::GetCanAfford() const { return GetIsInTutorial() || _needs.Search.IsAffordable(); }

void MatchmakingViewModel::SetIsInTutorial(const bool& isInTutorial) {
    _valueIsInTutorial = isInTutorial;
    _scoutIcon->SetParentOverride(isInTutorial);
    if (isInTutorial) _scoutIcon->SetShowArrow(true); // a guide may have pointed here, and taken it away
    for (const char* changed : {"IsInTutorial", "GoldCost", "CanAfford"}) OnPropertyChanged(changed);
}

AlertIconViewModel& MatchmakingViewModel::GetScoutButtonAlertIcon() {
    _scoutIcon->SetShowArrow(true);
    return *_scoutIcon;
}

Promise<> MatchmakingViewModel::SetupGlobe() {
    SetIsInTutorial(_needs.Tutorial.IsInTutorial());
    _needs.Opponent.SetIsActive(false);
    return _needs.Globe.SetupGlobe().Then(this, [this] { SetIsGlobeShown(true); });
}

void MatchmakingViewModel::RemoveCutsceneController() {
    _search.Renew();
    _needs.Globe.Destroy();
    SetIsGlobeShown(false);
    _needs.Opponent.SetIsActive(false);
    SetCanClickScoutButton(true);
}

void MatchmakingViewModel::OnExitButtonClicked() {
    if (GetIsInTutorial()) return; // an enemy waits
    _needs.MappingSignal.Fire(MappingState::Default);
    RemoveCutsceneController();
}

void MatchmakingViewModel::OnScoutButtonClicked() {
    if (!GetCanClickScoutButton()) return;
    SetCanClickScoutButton(false);
    _isAnimationOver = _isFadeOutComplete = false;
    if (_needs.Tutorial.IsInTutorial()) {
        _needs.Main.RemoveView(_needs.ResourceBars);
        SetMatchmakingAnimationTrigger(true);
        _needs.Dialogs.ShowNextCharacterText().Catch(this, [](const std::exception&) {}); // the last was read
        return Present(TutorialOpponent(), tutorialCardSeconds);
    }
    _needs.Search.CanSearch(&_search)
        .Then(&_search, [this](bool canSearch) { canSearch ? Search() : SetCanClickScoutButton(true); })
        .Catch(&_search, [this](const std::exception_ptr& error) {
            Log::Exception(error, "MatchmakingViewModel.OnScoutButtonClicked()");
            SetCanClickScoutButton(true);
        });
}

void MatchmakingViewModel::Search() {
    _needs.Main.RemoveView(_needs.ResourceBars);
    SetMatchmakingAnimationTrigger(true);
    _needs.Search.FindOpponent(&_search).Then(
        &_search, [this](const Ref<BaseInfo>& opponent) { Present(opponent, cardSeconds); },
        [this](const std::exception_ptr&) { ReturnToIntro(); });
}

void MatchmakingViewModel::ReturnToIntro() {
    _needs.Main.AddView(_needs.ResourceBars);
    SetReturnToIntroAnimationTrigger(true);
    SetCanClickScoutButton(true);
}

void MatchmakingViewModel::Present(const Ref<BaseInfo>& opponent, float seconds) {
    SetFoundPlayerAnimationTrigger(true);
    WaitFor(_isAnimationOver)
        .Then(&_search,
              [this, opponent, seconds] {
                  _needs.Opponent.SetupFromBaseInfo(*opponent);
                  _needs.Opponent.SetIsActive(true);
                  _needs.Globe.SetArrowTargetPositionAndCenterPoint(opponent->MatchedBaseLat,
                                                                    opponent->MatchedBaseLong);
                  return _needs.Timers.Wait(&_search, seconds);
              })
        .Then(&_search,
              [this] {
                  SetStartOutroAnimationTrigger(true);
                  return WaitFor(_isFadeOutComplete);
              })
        .Then(&_search, [this, opponent] { Leave(opponent); });
}

Promise<> MatchmakingViewModel::WaitFor(const bool& isOver) {
    const auto end = std::make_shared<bool>(false);
    _needs.Timers.Wait(&_search, longestAnimation).Then(&_search, [end] { *end = true; });
    return _needs.Timers.Until(&_search, [&isOver, end] { return isOver || *end; });
}

void MatchmakingViewModel::Leave(const Ref<BaseInfo>& opponent) {
    _needs.LoadingScreen.SetShowFade(true);
    _needs.LoadingScreen.SetShouldShowMatchmakingTransitionClouds(true);
    if (GetIsInTutorial())
        _needs.MappingSignal.Fire(MappingState::TutorialBlank);
    else
        _needs.Travel.ToBase(opponent);
    RemoveCutsceneController();
}

} // namespace Palvo

#include "moc_MatchmakingViewModel.cpp"
