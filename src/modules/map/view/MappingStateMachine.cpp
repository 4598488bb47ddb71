#include "modules/map/view/MappingStateMachine.h"

#include "foundation/content/BundleTrial.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IBannerService.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/claim/LandClaimViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tutorial/MapTutorial.h"
#include "screens/Travel.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/player/UserProfileEntryIntentSignal.h"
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

// What each intent opens. The others open the plain map.
const struct {
    Intent From;
    State Screen;
    UserProfileEntryIntent Tab = UserProfileEntryIntent::None;
} entrances[] = {
    {Intent::ReturnToFriendsList, State::UserProfile, UserProfileEntryIntent::Friends},
    {Intent::GoToShop, State::InAppPurchaseShop},
    {Intent::GoToMatchmakingMenu, State::Nearby},
    {Intent::GoToLeaderboardsMenu, State::Leaderboards},
    {Intent::GoToUserProfile, State::UserProfile},
    {Intent::GoToInbox, State::UserProfile, UserProfileEntryIntent::Inbox},
    {Intent::GoToPlayerSearch, State::FriendsListPopup},
    {Intent::GoToCardDealerLandClaim, State::LandClaim},
    {Intent::GoToPlayerInventory, State::PlayerInventory},
    {Intent::GoToWebView, State::WebView},
    {Intent::GoToLandClaim, State::LandClaim},
    {Intent::GoToEmpires, State::EmpiresView},
    {Intent::GoToOutposts, State::Outposts},
    {Intent::GoToEvents, State::Events},
    {Intent::GoToObjectivesMenu, State::Objectives},
    {Intent::GoToMoveBaseLandClaim, State::MoveBaseLandClaim},
    {Intent::GoToOutlawTraderLandClaim, State::LandClaim},
};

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
        _machine.On(inCity, {.Enter = [this] { _needs.Travel.ToCity(); }});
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
        OpenWantedScreen();
    }
    _needs.Map.Initialize();
    _needs.Banners.OnBannerButtonPressed.Subscribe(&_visit, [this] {
        if (!_needs.Tutorial.IsInTutorial()) _needs.MappingSignal.Fire(State::Objectives);
    });
    _needs.Timers.While(&_visit, [this] { return _needs.Loading.IsActive(); }).Then(&_visit, [this] {
        _needs.Bundles.End();
    });
    PlayMusic();
    ShowEmpiresButton();
}

void MappingStateMachine::OpenWantedScreen() {
    const Intent intent = std::exchange(_mapEntryIntent, Intent::Default);
    if (intent == Intent::GoToCardDealerLandClaim) _needs.LandClaim.SetIsSummoningCardDealer(true);
    if (intent == Intent::GoToOutlawTraderLandClaim) _needs.LandClaim.SetIsSummoningOutlawTrader(true);
    for (const auto& [from, screen, tab] : entrances) {
        if (from != intent) continue;
        if (tab != UserProfileEntryIntent::None) _needs.ProfileTab.Fire(tab);
        return _needs.MappingSignal.Fire(screen);
    }
    _needs.MappingSignal.Fire(State::Default);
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
