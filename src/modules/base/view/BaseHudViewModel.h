#pragma once

#include "modules/base/overlays/WorldButtonViewModel.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"

namespace Palvo {

class BaseViewStateSignal;
class IGreatHallProvider;
class IPlayerProfile;

// What the player can do from their own base.
class BaseHudViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, PlayerName)
    QUIET_PROPERTY(int, GreatHallLevel, 0)
    PROPERTY(Palvo::WorldButtonViewModel*, WorldButton)
    PROPERTY(Palvo::BuildButtonViewModel*, BuildButton)
public:
    BaseHudViewModel(Palvo::WorldButtonViewModel& worldButton, Palvo::BuildButtonViewModel& buildButton,
                     BaseViewStateSignal& baseViewStateSignal, IPlayerProfile& playerProfile,
                     IGreatHallProvider& greatHallProvider);
    void Refresh();
    Q_INVOKABLE void OnProfilePressed();
    Q_INVOKABLE void OnArmyPressed();
    Q_INVOKABLE void OnItemsPressed();
    Q_INVOKABLE void OnObjectivesPressed();

private:
    BaseViewStateSignal& _baseViewStateSignal;
    IPlayerProfile& _playerProfile;
    IGreatHallProvider& _greatHallProvider;
};

} // namespace Palvo
