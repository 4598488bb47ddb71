#pragma once

#include "core/Container.h"
#include "engine/views/ViewModel.h"
#include "stores/base/VisitBaseSetupSignal.h"

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IArmyProvider;
class ProfileStatsViewModel;
class Travel;

// Whose base the player visits, and the way back to where the visit began.
class VisitBaseViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Username)
    PROPERTY(int, AvatarID, 0)
    QUIET_PROPERTY(bool, IsOwned, false) // by a player who has a profile
    QUIET_PROPERTY(bool, CanAttack, false)
public:
    struct Needs {
        VisitBaseSetupSignal& Setup;
        Palvo::Travel& Travel;
        BaseViewStateSignal& States;
        IArmyProvider& Army;
        ErrorNotices& Notices;
        Lazy<ProfileStatsViewModel> Profile;
    };
    explicit VisitBaseViewModel(const Needs& needs);

    Q_INVOKABLE void OnViewProfileButtonPressed();
    Q_INVOKABLE void OnAttackButtonPressed();
    Q_INVOKABLE void OnBackButtonPressed();

private:
    const Needs _needs;
    VisitBaseExitIntent _exitIntent{};
};

} // namespace Palvo
