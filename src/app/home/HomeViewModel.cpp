/*
 * Keeps the shown name and great hall level current and turns clicks into signals. The constructor
 * subscribes Refresh to both change events, and Refresh asks the providers anew. The clicks only
 * fire a signal and leave the switch or the logout to its subscribers.
 */
#include "app/home/HomeViewModel.h"

#include "api/records/Player.h"
#include "bridges/contracts/IGreatHallProvider.h"
#include "bridges/contracts/IPlayerProfile.h"
#include "foundation/contracts/Signals.h"

namespace Palvo {

HomeViewModel::HomeViewModel(IPlayerProfile& playerProfile, IGreatHallProvider& greatHallProvider,
                             GameStateSignal& gameStateSignal, LogoutSignal& logoutSignal)
    : _playerProfile(playerProfile), _greatHallProvider(greatHallProvider), _gameStateSignal(gameStateSignal),
      _logoutSignal(logoutSignal) {
    playerProfile.OnDisplayNameChanged.Subscribe(this, &HomeViewModel::Refresh);
    greatHallProvider.OnGreatHallLevelChanged.Subscribe(this, &HomeViewModel::Refresh);
}

void HomeViewModel::Refresh() {
    // A change of either value fetches both again. The two answers do not wait for each other, so
    // neither callback may rely on the other's property being set.
    _playerProfile.GetDisplayName().Then(
        this, [this](const std::string& name) { SetPlayerName(QString::fromStdString(name)); });
    _greatHallProvider.GetGreatHallLevel().Then(this,
                                                [this](uint32_t level) { SetGreatHallLevel(int(level)); });
}

void HomeViewModel::OnBaseClicked() { _gameStateSignal.Fire(GameState::BaseView); }

void HomeViewModel::OnLogOutClicked() { _logoutSignal.Fire(); }

} // namespace Palvo

#include "moc_HomeViewModel.cpp"
