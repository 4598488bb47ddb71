#include "modules/base/battle/attack/EnemyBaseViewModel.h"

#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "modules/base/battle/attack/IScoutInfoProvider.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseSignals.h"
#include "ui/ErrorNotices.h"
#include "ui/contracts/IInterstitialService.h"

namespace Palvo {

EnemyBaseViewModel::EnemyBaseViewModel(const Needs& needs) : _needs(needs) {
    SetBattle(&needs.Battle);
    SetWorldButton(&needs.WorldButton);
}

void EnemyBaseViewModel::BaseViewStateBattlePrep() {
    if (!GetCanClickAttackButton()) return;
    if (GetMustAttack()) return Attack(); // the troops wait here
    _needs.Army.GetAvailableBarrackUnits().Then(
        this, [this, here = _needs.States.Here()](const IArmyProvider::BarrackUnits& units) {
            if (here.IsLeft()) return;
            if (units.empty())
                return Refuse("NoArmyToAttack", "No army to attack. Recruit troops at your barracks");
            if (_needs.ScoutInfo.CooldownElapsedAt() >= PalvoTime::UtcNow())
                return Refuse("CannotAttackBaseUnderCooldown",
                              "Cannot attack base, player was attacked too recently.");
            Attack();
        });
}

void EnemyBaseViewModel::Attack() {
    _needs.Interstitials.ResetTrigger();
    _needs.Retaliation.Fire();
    AttributionEvents::Log("Attack");
    _needs.States.Fire(BaseViewState::Battle);
}

void EnemyBaseViewModel::ReturnToMap() {
    if (!GetMustAttack()) return _needs.WorldButton.OnWorldButtonPressed();
    _needs.Notices.Show("Attack the barbarians before returning to map", 2);
}

void EnemyBaseViewModel::Refuse(const std::string& key, const char* builtIn) {
    _needs.Notices.Show(key, builtIn);
}

} // namespace Palvo

#include "moc_EnemyBaseViewModel.cpp"
