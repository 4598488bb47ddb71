#include "modules/map/view/MappingStateMachine.h"

#include "foundation/content/BundleTrial.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/claim/LandClaimViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/tiles/IMapper.h"
#include "screens/Travel.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/player/UserProfileEntryIntentSignal.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/empire/IEmpireService.h"
#include "stores/events/INewFeaturePopupProvider.h"
#include "ui/contracts/ILoadingScreenService.h"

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
    : ModuleMachine(GameState::MappingView, State::Default, needs.MappingSignal, needs.Module),
      _needs(needs) {
    for (const State end : {State::HideSummonCutscenes, State::HideOutpostMiniTutorialAnimation,
                            State::HideEmpireMiniTutorialAnimation})
        On(end, {.Enter = [this] { GoHome(); }});
    for (const State inCity : {State::SpellCrafting, State::BattleStarShipments, State::TradingHutView})
        On(inCity, {.Enter = [this] { _needs.Travel.ToCity(); }});

    needs.MappingSignal.Subscribe(this, [this](State state) {
        if (state == State::TutorialDynamic && LastState() == State::LootCrate) FinishTutorialStep();
    });
    needs.MapEntryIntent.Subscribe(this, [this](Intent intent) { _mapEntryIntent = intent; });
    needs.LoadingScreen.OnZoomFromSky.Subscribe(this, [this] { _needs.Camera.HandleZoomFromSkyAnimation(); });
}

void MappingStateMachine::OnEntered() {
    _needs.LoadingScreen.ShowArt(LoadingScreenArtType::MapView);
    _needs.Camera.DismissViewTarget();
    _needs.Camera.SnapToOrbitPosition();
    if (_needs.Tutorial.IsInTutorial())
        _needs.NewFeatures
            .GetLatestNewFeaturePopup() // it would come too late after the tutorial
            .WithoutValue()
            .Catch(this, [](const std::exception&) {}); // mostly there is none
    OpenFirstScreen();
    _needs.Map.Initialize();
    _needs.Timers.While(Visit(), [this] { return _needs.Loading.IsActive(); }).Then(Visit(), [this] {
        _needs.Bundles.End();
        PlayMusic(&SoundsMusic::MapMusic);
    });
    ShowEmpiresButton();
}

void MappingStateMachine::OpenWantedScreen() {
    const Intent intent = std::exchange(_mapEntryIntent, Intent::Default);
    _needs.LandClaim.SetIsSummoningCardDealer(intent == Intent::GoToCardDealerLandClaim);
    _needs.LandClaim.SetIsSummoningOutlawTrader(intent == Intent::GoToOutlawTraderLandClaim);
    for (const auto& [from, screen, tab] : entrances) {
        if (from != intent) continue;
        if (tab != UserProfileEntryIntent::None) _needs.ProfileTab.Fire(tab);
        return _needs.MappingSignal.Fire(screen);
    }
    _needs.MappingSignal.Fire(State::Default);
}

void MappingStateMachine::ShowEmpiresButton() {
    if (_needs.EmpireButton.GetIsShown()) return;
    _needs.Empires.GetEmpireGhLevelRequired().Then(Visit(), [this](uint32_t required) {
        _needs.GreatHall.GetGreatHallLevel().Then(
            Visit(), [this, required](uint32_t level) { _needs.EmpireButton.SetIsShown(level >= required); });
    });
}

} // namespace Palvo
