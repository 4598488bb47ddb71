#include "modules/empire/war/WayToStronghold.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/empire/EmpireEvents.h"
#include "core/Log.h"
#include "screens/Travel.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/empire/IEmpireEventBattleService.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

Promise<> WayToStronghold::Go(const EventDetails& war, int tier, bool isEnemyBase, bool canAttack) {
    const auto& progress = isEnemyBase ? war.OpponentBaseProgress : war.EmpireBaseProgress;
    const EmpireEventBaseStats* base = progress.Find(uint32_t(tier));
    if (!base) return Promise<>::Resolved();
    const auto stronghold = std::make_shared<BaseInfo>();
    stronghold->BaseID = base->BaseId;
    stronghold->EntryIntent = EntryIntentEnum::ScoutEmpireEventBattleBase;
    stronghold->StrongholdWarsOptions.Tier = tier;
    stronghold->StrongholdWarsOptions.CanAttack = canAttack;
    stronghold->StrongholdWarsOptions.IsEnemyBase = isEnemyBase;
    Stop();
    return (isEnemyBase ? _needs.Battles.ScoutEnemyBase(tier) : _needs.Battles.ScoutBase(tier))
        .Then(
            &_scouting,
            [this, stronghold, canAttack,
             here = _needs.Travel.Here()](const Ref<ScoutEmpireEventBaseRetrieve>&) {
                if (here.IsLeft()) return;
                _needs.Visit.Fire("", 0,
                                  canAttack ? VisitBaseExitIntent::StrongholdWar_AttackPopup
                                            : VisitBaseExitIntent::StrongholdWar);
                _needs.Travel.ToBase(stronghold);
            },
            [this](const std::exception_ptr& error) {
                Log::Exception(error, "WayToStronghold.Go() failed to scout base");
                _needs.Notices.Show("UnableToViewBase", "Unable to view base");
            });
}

} // namespace Palvo
