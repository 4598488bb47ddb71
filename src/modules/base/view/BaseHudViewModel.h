#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class BaseViewStateSignal;
class GameStateSignal;
class IGreatHallProvider;
class IPlayerProfile;

// What the player can do from their own base.
class BaseHudViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, PlayerName)
    QUIET_PROPERTY(int, GreatHallLevel, 0)
public:
    BaseHudViewModel(BaseViewStateSignal& baseViewStateSignal, GameStateSignal& gameStateSignal,
                     IPlayerProfile& playerProfile, IGreatHallProvider& greatHallProvider);
    void Refresh();
    Q_INVOKABLE void OnProfilePressed();
    Q_INVOKABLE void OnWorldPressed();
    Q_INVOKABLE void OnArmyPressed();
    Q_INVOKABLE void OnItemsPressed();
    Q_INVOKABLE void OnObjectivesPressed();
    Q_INVOKABLE void OnBuildPressed();

private:
    BaseViewStateSignal& _baseViewStateSignal;
    GameStateSignal& _gameStateSignal;
    IPlayerProfile& _playerProfile;
    IGreatHallProvider& _greatHallProvider;
};

} // namespace Palvo
