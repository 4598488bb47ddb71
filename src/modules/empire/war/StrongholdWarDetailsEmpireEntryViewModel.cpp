#include "modules/empire/war/StrongholdWarDetailsEmpireEntryViewModel.h"

#include "api/records/empire/EmpireEvents.h"
#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo {

void StrongholdWarDetailsEmpireEntryViewModel::Show(const EventDetails& war) {
    const auto& progress = _isOpponent ? war.OpponentBaseProgress : war.EmpireBaseProgress;
    const uint32_t next = EventDetails::GetStrongholdWarTier(progress);
    QVariantList bases;
    for (const auto& [tier, base] : progress) {
        const double destroyed = std::clamp(double(base.TotalDestructionPercentage), 0.0, 1.0);
        bases.push_back(QVariantMap{{"Tier", int(tier)},
                                    {"GhLevel", int(base.GhLevel)},
                                    {"TotalDestructionPercentage", destroyed},
                                    {"IsNext", tier == next && destroyed < 1}});
    }
    SetEmpireFlagId(int(_isOpponent ? war.OpponentEmpireFlagId : war.EmpireFlagId));
    SetEmpireName(QString::fromStdString(_isOpponent ? war.OpponentEmpireName : war.EmpireName));
    SetTotalDestructionPercent(std::max(0.0f, _isOpponent ? war.OpponentTotalDestructionPercentage
                                                          : war.EmpireTotalDestructionPercentage));
    const std::string& id = _isOpponent ? war.OpponentEmpireId : war.EmpireId;
    SetIsLeading(!id.empty() && war.LeadingEmpireId == id);
    SetBases(bases);
    _lastBattleEndAt = _isOpponent ? war.OpponentLastBattleEndAt : war.EmpireLastBattleEndAt;
    Q_EMIT SecondsSinceBattleChanged();
}

double StrongholdWarDetailsEmpireEntryViewModel::GetSecondsSinceBattle() const {
    if (_lastBattleEndAt == DateTime()) return -1;
    return std::max(0.0, (PalvoTime::UtcNow() - _lastBattleEndAt).TotalSeconds());
}

} // namespace Palvo

#include "moc_StrongholdWarDetailsEmpireEntryViewModel.cpp"
