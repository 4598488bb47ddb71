#pragma once

#include "core/Owned.h"
#include "ui/AlertIconViewModel.h"
#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

class EmpireCityStateSignal;
struct ImperialBuildingServices;

// Hangs over the empire's port, and opens its shipments. A badge tells that there is something to claim.
class BattleStarShipmentBubbleViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIconViewModel READ AlertIcon CONSTANT)
    QUIET_PROPERTY(bool, IsActive, true)
    QUIET_PROPERTY(bool, IsFadedOut, false) // while a page is open
public:
    explicit BattleStarShipmentBubbleViewModel(ImperialBuildingServices& services);

    AlertIconViewModel* AlertIcon() const { return _alertIcon.get(); }
    Q_INVOKABLE void OnBubbleButtonPressed();

private:
    EmpireCityStateSignal& _state;
    const Owned<AlertIconViewModel> _alertIcon;
};

// The battle stars that have come into the port since the player was last there.
class NewBattleStarsTextContainerViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, NewStarAmount, 0)
    TRIGGER(NewStarAmountTrigger)
public:
    using WorldOverlayViewModel::WorldOverlayViewModel;
};

} // namespace Palvo
