#include "modules/map/view/MappingStateMachine.h"

#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IBannerService.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/claim/LandClaimViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tutorial/MapTutorial.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/empire/IEmpireService.h"
#include "stores/events/INewFeaturePopupProvider.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"

namespace Palvo {
namespace {

using State = MappingState;
using Intent = MapEntryIntentEnum;

State FirstScreen(Intent intent) {
    switch (intent) {
    case Intent::ReturnToFriendsList:
    case Intent::GoToUserProfile:
    case Intent::GoToInbox:
        return State::UserProfile;
    case Intent::GoToShop:
        return State::InAppPurchaseShop;
    case Intent::GoToMatchmakingMenu:
        return State::Nearby;
    case Intent::GoToLeaderboardsMenu:
        return State::Leaderboards;
    case Intent::GoToPlayerSearch:
        return State::FriendsListPopup;
    case Intent::GoToPlayerInventory:
        return State::PlayerInventory;
    case Intent::GoToWebView:
        return State::WebView;
    case Intent::GoToLandClaim:
    case Intent::GoToCardDealerLandClaim:
    case Intent::GoToOutlawTraderLandClaim:
        return State::LandClaim;
    case Intent::GoToEmpires:
        return State::EmpiresView;
    case Intent::GoToOutposts:
        return State::Outposts;
    case Intent::GoToEvents:
        return State::Events;
    case Intent::GoToObjectivesMenu:
        return State::Objectives;
    case Intent::GoToMoveBaseLandClaim:
        return State::MoveBaseLandClaim;
    default:
        return State::Default;
    }
}

} // namespace

MappingStateMachine::MappingStateMachine(const Needs& needs)
    : _needs(needs),
      _machine(GameState::MappingView, State::Default, needs.MappingSignal, needs.Screens, needs.Shared),
      _guide(_machine, needs.MappingSignal, needs.Tutorial, needs.Dialogs, needs.Timers) {
    _machine.On(State::Init, {.Enter = [this] { Init_Enter(); }});
    _machine.On(State::None, {.Enter = [this] { None_Enter(); }});
    for (const State end : {State::HideSummonCutscenes, State::HideOutpostMiniTutorialAnimation,
                            State::HideEmpireMiniTutorialAnimation})
        _machine.On(end, {.Enter = [this] { _needs.MappingSignal.Fire(State::Default); }});
    for (const State inCity : {State::SpellCrafting, State::BattleStarShipments, State::TradingHutView})
        _machine.On(inCity, {.Enter = [this] { _needs.GameState.Fire(GameState::EmpireCityView); }});
    needs.TutorialSteps.AddTo(_machine, [this] { _guide.Finish(); });

    _needs.MappingSignal.Subscribe(this, [this](State state) { ChangeState(state); });
    _needs.MappingSignal.Subscribe(this, [this](State state) {
        if (state == State::TutorialDynamic && _machine.LastState() == State::LootCrate) _guide.Finish();
    });
    _needs.MapEntryIntent.Subscribe(this, [this](Intent intent) { _mapEntryIntent = intent; });
    _needs.LoadingScreen.OnZoomFromSky.Subscribe(this,
                                                 [this] { _needs.Camera.HandleZoomFromSkyAnimation(); });
}

void MappingStateMachine::ChangeState(State state) {
    if (!_machine.HasState() || _machine.CurrentState() == State::None) return;
    if (_machine.CurrentState() == State::TutorialStandby)
        _guide.ChangeStateWithTutorialLimits(state);
    else if (_needs.TutorialSteps.LetsGo(_machine.CurrentState(), state))
        _machine.ChangeState(state);
}

void MappingStateMachine::Init_Enter() {
    _visit.Renew();
    _needs.LoadingScreen.ShowArt(LoadingScreenArtType::MapView);
    _needs.Camera.DismissViewTarget();
    _needs.Camera.SnapToOrbitPosition();
    if (_needs.Tutorial.IsInTutorial()) {
        _needs.NewFeatures.GetLatestNewFeaturePopup(); // it would come too late after the tutorial
        _needs.MappingSignal.Fire(State::TutorialDynamic);
    } else {
        const Intent intent = std::exchange(_mapEntryIntent, Intent::Default);
        if (intent == Intent::GoToCardDealerLandClaim) _needs.LandClaim.SetIsSummoningCardDealer(true);
        if (intent == Intent::GoToOutlawTraderLandClaim) _needs.LandClaim.SetIsSummoningOutlawTrader(true);
        _needs.MappingSignal.Fire(FirstScreen(intent));
    }
    _needs.Map.Initialize();
    _needs.Banners.OnBannerButtonPressed.Subscribe(&_visit, [this] {
        if (!_needs.Tutorial.IsInTutorial()) _needs.MappingSignal.Fire(State::Objectives);
    });
    PlayMusic();
    ShowEmpiresButton();
}

void MappingStateMachine::None_Enter() {
    _visit.Renew();
    _guide.Finish(); // nobody waits for a player who has left
    _needs.Shared.Main.RemoveAllViews();
}

void MappingStateMachine::PlayMusic() {
    _needs.Sounds.SoundsMusic()
        .Then(&_visit,
              [this](const Ref<SoundsMusic>& music) {
                  _needs.Timers.While(&_visit, [this] { return _needs.Loading.IsActive(); })
                      .Then(&_visit,
                            [this, music] { _needs.SoundService.SetMusic(music->MapMusic, 0, 1.25f, true); });
              })
        .Catch(&_visit,
               [](const std::exception& error) { Log::Exception(error, "MappingStateMachine.Init_Enter"); });
}

void MappingStateMachine::ShowEmpiresButton() {
    if (_needs.EmpireButton.GetIsShown()) return;
    _needs.Empires.GetEmpireGhLevelRequired().Then(&_visit, [this](uint32_t required) {
        _needs.GreatHall.GetGreatHallLevel().Then(
            &_visit, [this, required](uint32_t level) { _needs.EmpireButton.SetIsShown(level >= required); });
    });
}

} // namespace Palvo
