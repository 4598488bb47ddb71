#include "modules/empire/war/StrongholdWarAttackResultsPopupViewModel.h"

namespace Palvo {

// What a replay's own row has told of its attacker stays.
void StrongholdWarAttackResultsPopupViewModel::SetResults(const Results& results) {
    SetIsReplayShown(results.IsReplayShown);
    SetTotalTeamDestructionPercentage(results.TotalTeamDestructionPercentage);
    if (!results.IsReplayShown) SetIndividualDestructionPercentage(results.IndividualDestructionPercentage);
    QVariantList lost;
    for (const auto& [type, count] : results.TroopsLost)
        if (count > 0) lost.push_back(QVariantList{int(type), count});
    SetLostTroops(lost);
}

} // namespace Palvo

#include "moc_StrongholdWarAttackResultsPopupViewModel.cpp"
