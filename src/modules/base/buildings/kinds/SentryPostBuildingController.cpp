#include "modules/base/buildings/kinds/SentryPostBuildingController.h"

#include "api/records/base/BaseInfo.h"
#include "modules/base/buildings/BuildingServices.h"
#include "stores/base/IBaseProvider.h"
#include "world/ModelAnimator.h"

namespace Palvo {

void SentryPostBuildingController::UpdateModel() {
    BuildingWithRadiusController::UpdateModel();
    const Ref<BaseInfo> base = _services.BaseProvider.LoadedBaseInfo();
    ModelAnimator* animator = Animator();
    if (!animator || !base) return;
    const bool isTarget = base->EntryIntent == EntryIntentEnum::EnemyBaseView ||
                          base->EntryIntent == EntryIntentEnum::Matchmaking;
    if (base->IsPlayers || isTarget) animator->SetPlaying(false);
}

void SentryPostBuildingController::OnBaseViewState(BaseViewState state) {
    BuildingWithRadiusController::OnBaseViewState(state);
    if (state == BaseViewState::Battle || state == BaseViewState::EmpireEventBattle ||
        state == BaseViewState::BattleReplay)
        if (ModelAnimator* animator = Animator()) animator->SetPlaying(true);
}

} // namespace Palvo
