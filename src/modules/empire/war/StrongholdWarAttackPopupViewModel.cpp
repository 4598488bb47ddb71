#include "modules/empire/war/StrongholdWarAttackPopupViewModel.h"

#include "api/records/empire/EmpireEvents.h"
#include "modules/empire/war/WayToStronghold.h"
#include "screens/army/ArmyFrameSubViewModel.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr Color red{1, 0.25f, 0.2f, 1}; // that can be read on the dark ground of notices

} // namespace

StrongholdWarAttackPopupViewModel::StrongholdWarAttackPopupViewModel(const Needs& needs) : _needs(needs) {
    SetArmyFrame(&needs.ArmyFrame);
}

void StrongholdWarAttackPopupViewModel::SetIsActive(const bool& value) {
    if (value) _needs.ArmyFrame.UpdateTroopCounts();
    if (value == _valueIsActive) return;
    if (!value) {
        _needs.Way.Stop();
        SetIsScouting(false);
    }
    _valueIsActive = value;
    OnPropertyChanged("IsActive");
}

void StrongholdWarAttackPopupViewModel::Setup(const Ref<EventDetails>& war) {
    _war = war;
    if (!war) return;
    SetMaxBattleAttempts(war->MaxBattleAttempts);
    SetRemainingBattleAttempts(war->BattleAttemptsLeft());
    const uint32_t next = EventDetails::GetStrongholdWarTier(war->EmpireBaseProgress);
    const EmpireEventBaseStats* stronghold = war->EmpireBaseProgress.Find(next);
    const float destroyed = stronghold ? stronghold->TotalDestructionPercentage : 1;
    SetTier(destroyed < 1 ? int(next) : 0);
    SetDestroyed(std::clamp(destroyed, 0.0f, 1.0f));
}

void StrongholdWarAttackPopupViewModel::OnAttackButtonPressed() {
    if (GetRemainingBattleAttempts() < 1)
        return _needs.Notices.Show("Events.StrongholdWars.ExceededMaxAttempts",
                                   "You have already used both your attacks for this event!", 2.5f, red);
    if (!_war || !_war->IsHappeningNow() || GetTier() == 0)
        return _needs.Notices.Show("Events.StrongholdWars.EventDataNull", "This event has concluded!", 2.5f,
                                   red);
    if (GetIsScouting()) return;
    SetIsScouting(true);
    _needs.Way.Go(*_war, GetTier(), false, true).Then(this, [this] { SetIsScouting(false); });
}

} // namespace Palvo

#include "moc_StrongholdWarAttackPopupViewModel.cpp"
