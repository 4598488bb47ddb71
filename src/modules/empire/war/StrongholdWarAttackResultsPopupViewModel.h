#pragma once

#include "engine/views/ViewModel.h"
#include "screens/army/IStrongholdWarAttackResults.h"

#include <QVariantList>

namespace Palvo {

// What an attack, or one that was watched again, has done for the empire.
class StrongholdWarAttackResultsPopupViewModel final : public ViewModel, public IStrongholdWarAttackResults {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(double, IndividualDestructionPercentage, 0) // from 0 to 1, as the next
    QUIET_PROPERTY(double, TotalTeamDestructionPercentage, 0)
    QUIET_PROPERTY(bool, IsReplayShown, false)
    QUIET_PROPERTY(QVariantList, LostTroops) // of each its kind and how many
public:
    void SetResults(const Results& results) override;
    Q_INVOKABLE void OnCloseButtonPressed() { SetIsActive(false); }
};

} // namespace Palvo
