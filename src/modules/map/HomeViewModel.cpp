/*
 * Handles the two ways out of the arrival screen. The way to the base first fetches the base
 * summary, then passes it on by signal and switches the module; logging out restarts the reset
 * counter and fires the logout signal.
 */
#include "modules/map/HomeViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/SessionSignals.h"
#include "screens/session/IGameResetManager.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

namespace Palvo {

HomeViewModel::HomeViewModel(IPlayerProfile& playerProfile, IGreatHallProvider& greatHallProvider,
                             IPlayerBaseInfoProvider& playerBaseInfoProvider, BaseInfoSignal& baseInfoSignal,
                             GameStateSignal& gameStateSignal, LogoutSignal& logoutSignal,
                             IGameResetManager& gameResetManager)
    : PlayerBadgeViewModel(playerProfile, greatHallProvider), _playerBaseInfoProvider(playerBaseInfoProvider),
      _baseInfoSignal(baseInfoSignal), _gameStateSignal(gameStateSignal), _logoutSignal(logoutSignal),
      _gameResetManager(gameResetManager) {}

void HomeViewModel::OnBaseClicked() {
    // The summary comes as a promise, so the player stays on this screen until it is there.
    _playerBaseInfoProvider.GetBaseSummary().Then(this, [this](const Ref<MapEntitySummary>& base) {
        // Fired before the change of state, so that the base's data is already out when its module
        // comes on.
        _baseInfoSignal.Fire(BaseInfoOf(*base));
        _gameStateSignal.Fire(GameState::BaseView);
    });
}

void HomeViewModel::OnLogOutClicked() {
    // The reset that follows is none that recovers from a failure.
    _gameResetManager.RestartResetCounter();
    // Comes after the counter is restarted, because this signal is what sets off the reset.
    _logoutSignal.Fire();
}

} // namespace Palvo

#include "moc_HomeViewModel.cpp"
