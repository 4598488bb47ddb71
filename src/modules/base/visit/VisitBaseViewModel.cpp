#include "modules/base/visit/VisitBaseViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/Travel.h"
#include "screens/army/ArmySignals.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "stores/army/IArmyProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

VisitBaseViewModel::VisitBaseViewModel(const Needs& needs) : _needs(needs) {
    needs.Setup.Subscribe(this,
                          [this](const std::string& username, int32_t avatar, VisitBaseExitIntent exit) {
                              SetUsername(QString::fromStdString(username));
                              SetAvatarID(avatar);
                              _exitIntent = exit;
                          });
}

void VisitBaseViewModel::OnViewProfileButtonPressed() {
    _needs.Profile->SetupAndActivateViewModel(GetUsername().toStdString(),
                                              ProfileStatsViewModel::ExitIntent::VisitBase, GetAvatarID());
}

void VisitBaseViewModel::OnAttackButtonPressed() {
    _needs.Army.GetAvailableBarrackUnits().Then(
        this, [this, here = _needs.States.Here()](const IArmyProvider::BarrackUnits& units) {
            if (here.IsLeft()) return;
            if (!units.empty()) return _needs.States.Fire(BaseViewState::EmpireEventBattle);
            _needs.Notices.Show("NoArmyToAttack", "No army to attack. Recruit troops at your barracks");
        });
}

void VisitBaseViewModel::OnBackButtonPressed() {
    using Exit = VisitBaseExitIntent;
    using MapScreen = MapEntryIntentEnum;
    using BaseScreen = EntryIntentEnum;
    using CityScreen = EmpireCityEntryIntentEnum;
    Travel& travel = _needs.Travel;
    switch (_exitIntent) {
    case Exit::UserProfile_Base:
        return void(travel.ToOwnBase(BaseScreen::UserProfile));
    case Exit::UserProfile_Map:
        return travel.ToMap(MapScreen::GoToUserProfile);
    case Exit::FriendsList_Base:
        return void(travel.ToOwnBase(BaseScreen::FriendsList));
    case Exit::FriendsList_Map:
        return travel.ToMap(MapScreen::ReturnToFriendsList);
    case Exit::Inbox_Base:
        return void(travel.ToOwnBase(BaseScreen::Inbox));
    case Exit::Inbox_Map:
        return travel.ToMap(MapScreen::GoToInbox);
    case Exit::Leaderboards_Base:
        return void(travel.ToOwnBase(BaseScreen::Leaderboard));
    case Exit::Leaderboards_Map:
        return travel.ToMap(MapScreen::GoToLeaderboardsMenu);
    case Exit::PlayerSearch_Base:
        return void(travel.ToOwnBase(BaseScreen::PlayerSearch));
    case Exit::PlayerSearch_Map:
        return travel.ToMap(MapScreen::GoToPlayerSearch);
    case Exit::Empire:
        // The visit may have shown the profile otherwise.
        _needs.Profile->Setup(GetUsername().toStdString(),
                              ProfileStatsViewModel::ExitIntent::EmpireDetailsView, GetAvatarID());
        return travel.ToCity(CityScreen::GoToEmpireDetailPlayerProfile);
    case Exit::ProfileStats_Map:
        travel.ToMap();
        return _needs.Profile->Return(GetUsername().toStdString(), GetAvatarID());
    case Exit::StrongholdWar_AttackPopup:
        return travel.ToStrongholdWar(StrongholdWarEntryIntent::AttackPopup);
    case Exit::StrongholdWar:
        return travel.ToStrongholdWar(StrongholdWarEntryIntent::None);
    case Exit::BattleStarShipment_Empire:
        return travel.ToCity(CityScreen::GoToBattlestarShipmentView);
    default:
        return travel.ToMap();
    }
}

} // namespace Palvo

#include "moc_VisitBaseViewModel.cpp"
