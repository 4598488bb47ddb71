/*
 * Holds what the home view shows as properties and takes its clicks as invokable methods. Refresh
 * fills the properties from the providers, while the clicks go out as signals.
 */
#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class GameStateSignal;
struct BaseInfoSignal;
class IGameResetManager;
class IGreatHallProvider;
class IPlayerBaseInfoProvider;
class IPlayerProfile;
struct LogoutSignal;

// Where the player arrives: their name and their great hall, the way to their base, and the way out.
class HomeViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, PlayerName)
    QUIET_PROPERTY(int, GreatHallLevel, 0)
public:
    HomeViewModel(IPlayerProfile& playerProfile, IGreatHallProvider& greatHallProvider,
                  IPlayerBaseInfoProvider& playerBaseInfoProvider, BaseInfoSignal& baseInfoSignal,
                  GameStateSignal& gameStateSignal, LogoutSignal& logoutSignal,
                  IGameResetManager& gameResetManager);
    // Runs when the home module is entered and again whenever the name or the level changes, so it
    // has to bear repeated calls.
    void Refresh();
    Q_INVOKABLE void OnBaseClicked();
    Q_INVOKABLE void OnLogOutClicked();

private:
    // The collaborators are held by reference and not owned, so they must outlive the view model.
    IPlayerProfile& _playerProfile;
    IGreatHallProvider& _greatHallProvider;
    IPlayerBaseInfoProvider& _playerBaseInfoProvider;
    BaseInfoSignal& _baseInfoSignal;
    GameStateSignal& _gameStateSignal;
    LogoutSignal& _logoutSignal;
    IGameResetManager& _gameResetManager;
};

} // namespace Palvo
