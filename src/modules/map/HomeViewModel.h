#pragma once

#include "screens/player/PlayerBadgeViewModel.h"

namespace Palvo {

class GameStateSignal;
struct BaseInfoSignal;
class IGameResetManager;
class IPlayerBaseInfoProvider;
struct LogoutSignal;

// Where the player arrives: their name and their great hall, the way to their base, and the way out.
class HomeViewModel final : public PlayerBadgeViewModel {
    Q_OBJECT
public:
    HomeViewModel(IPlayerProfile& playerProfile, IGreatHallProvider& greatHallProvider,
                  IPlayerBaseInfoProvider& playerBaseInfoProvider, BaseInfoSignal& baseInfoSignal,
                  GameStateSignal& gameStateSignal, LogoutSignal& logoutSignal,
                  IGameResetManager& gameResetManager);
    Q_INVOKABLE void OnBaseClicked();
    Q_INVOKABLE void OnLogOutClicked();

private:
    IPlayerBaseInfoProvider& _playerBaseInfoProvider;
    BaseInfoSignal& _baseInfoSignal;
    GameStateSignal& _gameStateSignal;
    LogoutSignal& _logoutSignal;
    IGameResetManager& _gameResetManager;
};

} // namespace Palvo
