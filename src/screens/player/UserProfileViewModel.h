#pragma once

#include "screens/player/PlayerBadgeViewModel.h"

namespace Palvo {

class IGameResetManager;
struct LogoutSignal;
class Navigator;

// The player's own page. From here they log out.
class UserProfileViewModel final : public PlayerBadgeViewModel {
    Q_OBJECT
public:
    UserProfileViewModel(IPlayerProfile& playerProfile, IGreatHallProvider& greatHallProvider,
                         LogoutSignal& logoutSignal, IGameResetManager& gameResetManager,
                         Navigator& navigator)
        : PlayerBadgeViewModel(playerProfile, greatHallProvider), _logoutSignal(logoutSignal),
          _gameResetManager(gameResetManager), _navigator(navigator) {}
    void OnOpened() { Refresh(); }
    Q_INVOKABLE void OnLogOutClicked();
    Q_INVOKABLE void OnCloseClicked();

private:
    LogoutSignal& _logoutSignal;
    IGameResetManager& _gameResetManager;
    Navigator& _navigator;
};

} // namespace Palvo
