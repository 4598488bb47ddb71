#include "modules/empire/war/StrongholdWarAttackPopupViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/empire/EmpireEvents.h"
#include "screens/Travel.h"
#include "screens/army/ArmyFrameSubViewModel.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

StrongholdWarAttackPopupViewModel::StrongholdWarAttackPopupViewModel(const Needs& needs) : _needs(needs) {
    SetArmyFrame(&needs.ArmyFrame);
}

void StrongholdWarAttackPopupViewModel::SetIsActive(const bool& value) {
    if (value) _needs.ArmyFrame.UpdateTroopCounts();
    if (value == _valueIsActive) return;
    _valueIsActive = value;
    OnPropertyChanged("IsActive");
}

void StrongholdWarAttackPopupViewModel::Setup(const Ref<EventDetails>& war) {
    _war = war;
    if (!war) return;
    int used = 0; // the highest number counts: an attack that broke off has one as well
    for (const EventParticipant& member : war->Participants)
        if (member.IsPlayer)
            for (const auto& [number, attempt] : member.BattleAttempts) used = std::max(used, number);
    SetMaxBattleAttempts(war->MaxBattleAttempts);
    SetRemainingBattleAttempts(std::max(0, war->MaxBattleAttempts - used));
    const uint32_t next = EventDetails::GetStrongholdWarTier(war->EmpireBaseProgress);
    const EmpireEventBaseStats* stronghold = war->EmpireBaseProgress.Find(next);
    const float destroyed = stronghold ? stronghold->TotalDestructionPercentage : 1;
    SetTier(destroyed < 1 ? int(next) : 0);
    SetDestroyed(std::clamp(destroyed, 0.0f, 1.0f));
}

void StrongholdWarAttackPopupViewModel::OnAttackButtonPressed() {
    if (GetRemainingBattleAttempts() < 1)
        return _needs.Notices.Show("Events.StrongholdWars.ExceededMaxAttempts",
                                   "You have already used both your attacks for this event!");
    if (!_war || !_war->IsHappeningNow() || GetTier() == 0)
        return _needs.Notices.Show("Events.StrongholdWars.EventDataNull", "This event has concluded!");
    _needs.Visit.Fire("", 0, VisitBaseExitIntent::StrongholdWar_AttackPopup);
    const auto stronghold = std::make_shared<BaseInfo>();
    stronghold->BaseID = _war->EmpireBaseProgress[uint32_t(GetTier())].BaseId;
    stronghold->EntryIntent = EntryIntentEnum::ScoutEmpireEventBattleBase;
    stronghold->StrongholdWarsOptions.Tier = GetTier();
    stronghold->StrongholdWarsOptions.CanAttack = true;
    _needs.Travel.ToBase(stronghold);
}

} // namespace Palvo

#include "moc_StrongholdWarAttackPopupViewModel.cpp"
