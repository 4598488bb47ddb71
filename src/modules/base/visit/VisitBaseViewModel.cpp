#include "modules/base/visit/VisitBaseViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "core/Log.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/battle/WayToStrongholdWar.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/Navigator.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "ui/Texts.h"
#include "ui/contracts/ILoadingScreenArt.h"

namespace Palvo {

VisitBaseViewModel::VisitBaseViewModel(const Needs& needs) : _needs(needs) {
    needs.Setup.Subscribe(this,
                          [this](const std::string& username, int32_t avatar, VisitBaseExitIntent exit) {
                              SetUsername(QString::fromStdString(username));
                              SetAvatarID(avatar);
                              _exitIntent = exit;
                          });
}

void VisitBaseViewModel::OnViewProfileButtonPressed() { _needs.Navigator.Open("ProfileStats"); }

void VisitBaseViewModel::OnAttackButtonPressed() {
    _needs.Army.GetAvailableBarrackUnits().Then(this, [this](const IArmyProvider::BarrackUnits& units) {
        if (!units.empty()) return _needs.States.Fire(BaseViewState::EmpireEventBattle);
        GetTextOr(_needs.Texts, this, "NoArmyToAttack", "No army to attack. Recruit troops at your barracks")
            .Then(this, [this](const std::string& text) { ShowStandardErrorText(_needs.Dialogs, text); });
    });
}

void VisitBaseViewModel::OnBackButtonPressed() {
    using Exit = VisitBaseExitIntent;
    using MapScreen = MapEntryIntentEnum;
    using BaseScreen = EntryIntentEnum;
    using CityScreen = EmpireCityEntryIntentEnum;
    switch (_exitIntent) {
    case Exit::UserProfile_Base:
        return GoToOwnBase(BaseScreen::UserProfile);
    case Exit::UserProfile_Map:
        return GoToMap(MapScreen::GoToUserProfile);
    case Exit::FriendsList_Base:
        return GoToOwnBase(BaseScreen::FriendsList);
    case Exit::FriendsList_Map:
        return GoToMap(MapScreen::ReturnToFriendsList);
    case Exit::Inbox_Base:
        return GoToOwnBase(BaseScreen::Inbox);
    case Exit::Inbox_Map:
        return GoToMap(MapScreen::GoToInbox);
    case Exit::Leaderboards_Base:
        return GoToOwnBase(BaseScreen::Leaderboard);
    case Exit::Leaderboards_Map:
        return GoToMap(MapScreen::GoToLeaderboardsMenu);
    case Exit::PlayerSearch_Base:
        return GoToOwnBase(BaseScreen::PlayerSearch);
    case Exit::PlayerSearch_Map:
        return GoToMap(MapScreen::GoToPlayerSearch);
    case Exit::Empire:
        return GoToCity(CityScreen::GoToEmpireDetailPlayerProfile);
    case Exit::StrongholdWar_AttackPopup:
        return GoToWar(StrongholdWarEntryIntent::AttackPopup);
    case Exit::StrongholdWar:
        return GoToWar(StrongholdWarEntryIntent::None);
    case Exit::BattleStarShipment_Empire:
        return GoToCity(CityScreen::GoToBattlestarShipmentView);
    default:
        return GoToMap(MapScreen::Default);
    }
}

void VisitBaseViewModel::GoToMap(MapEntryIntentEnum screen) {
    _needs.MapEntry.Fire(screen);
    _needs.LoadingScreen.ShowArt(LoadingScreenArtType::MapView);
    _needs.GameState.Fire(GameState::MappingView);
}

void VisitBaseViewModel::GoToOwnBase(EntryIntentEnum screen) {
    _needs.LoadingScreen.ShowArt(LoadingScreenArtType::BaseView);
    _needs.OwnBase.GetBaseSummary().Then(
        this,
        [this, screen](const Ref<MapEntitySummary>& summary) {
            _needs.BaseInfo.Fire(BaseInfoOf(*summary, screen));
            _needs.States.Fire(BaseViewState::Init);
        },
        [this](const std::exception_ptr& error) {
            Log::Exception(error, "VisitBaseViewModel.OnBackButtonPressed()");
            GoToMap(MapEntryIntentEnum::Default); // whoever has no base is no prisoner here
        });
}

void VisitBaseViewModel::GoToCity(EmpireCityEntryIntentEnum screen) {
    _needs.LoadingScreen.ShowArt(LoadingScreenArtType::MapView);
    _needs.CityEntry.Fire(screen);
    _needs.GameState.Fire(GameState::EmpireCityView);
}

void VisitBaseViewModel::GoToWar(StrongholdWarEntryIntent screen) {
    _needs.LoadingScreen.ShowArt(LoadingScreenArtType::MapView);
    _needs.War.Go(screen);
}

} // namespace Palvo

#include "moc_VisitBaseViewModel.cpp"
