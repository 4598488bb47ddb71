#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct EventDetails;
}

namespace Palvo {

class ArmyFrameSubViewModel;
class ErrorNotices;
class WayToStronghold;

// Where a member begins one of the attacks that a war allows them: which stronghold it will be, and with
// whom.
class StrongholdWarAttackPopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, RemainingBattleAttempts, 0)
    QUIET_PROPERTY(int, MaxBattleAttempts, 0)
    QUIET_PROPERTY(int, Tier, 0)         // that is attacked; 0 when there is none left
    QUIET_PROPERTY(double, Destroyed, 0) // of it, so far
    QUIET_PROPERTY(bool, IsScouting, false)
    OWN_PROPERTY(bool, IsActive, false)
    PROPERTY(Palvo::ArmyFrameSubViewModel*, ArmyFrame)
public:
    struct Needs {
        Palvo::ArmyFrameSubViewModel& ArmyFrame;
        WayToStronghold& Way;
        ErrorNotices& Notices;
    };
    explicit StrongholdWarAttackPopupViewModel(const Needs& needs);

    void Setup(const Ref<EventDetails>& war); // or none
    Q_INVOKABLE void OnAttackButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed() { SetIsActive(false); }

private:
    const Needs _needs;
    Ref<EventDetails> _war;
};

} // namespace Palvo
