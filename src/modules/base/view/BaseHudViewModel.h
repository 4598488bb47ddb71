#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class BaseViewStateSignal;
class IGreatHallProvider;
class IPlayerProfile;
class WorldButtonViewModel;

// What the player can do from their own base.
class BaseHudViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, PlayerName)
    QUIET_PROPERTY(int, GreatHallLevel, 0)
    Q_PROPERTY(QObject* WorldButton READ WorldButton CONSTANT)
public:
    BaseHudViewModel(BaseViewStateSignal& baseViewStateSignal, WorldButtonViewModel& worldButton,
                     IPlayerProfile& playerProfile, IGreatHallProvider& greatHallProvider);
    void Refresh();
    Q_INVOKABLE void OnProfilePressed();
    Q_INVOKABLE void OnArmyPressed();
    Q_INVOKABLE void OnItemsPressed();
    Q_INVOKABLE void OnObjectivesPressed();
    Q_INVOKABLE void OnBuildPressed();

private:
    QObject* WorldButton() const;

    BaseViewStateSignal& _baseViewStateSignal;
    WorldButtonViewModel& _worldButton;
    IPlayerProfile& _playerProfile;
    IGreatHallProvider& _greatHallProvider;
};

} // namespace Palvo
