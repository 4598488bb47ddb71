#include "modules/base/battle/tutorial/TutorialAttackBattleHandler.h"

#include "battle/IBattle.h"
#include "core/PromiseTimer.h"
#include "modules/base/battle/Loot.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/battle/attack/Deployment.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/battle/tutorial/StagedBattle.h"
#include "modules/base/battle/tutorial/TutorialScoutInfoProvider.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/army/IArmyProvider.h"

namespace Palvo {

using namespace Battle;

Promise<BattleInput> TutorialAttackBattleHandler::CreateBattleInput() {
    return _needs.Army.GetTroopStats().Then(&_battle, [this](const Ref<const TroopStatsTable>& stats) {
        BattleInput input = StageBattle(_needs.BaseViewer);
        input.TroopStats = *stats;
        input.AvailableResources = _needs.ScoutInfo.AvailableResources();
        input.TotalAvailableTroopCount = _needs.ScoutInfo.TotalTroopCount();
        _needs.Deployment.Begin(_needs.ScoutInfo, input, _needs.ScoutInfo.TroopLevels(), 0.1f);
        return input;
    });
}

BattleHudViewModel* TutorialAttackBattleHandler::Hud() { return &_needs.Hud; }

void TutorialAttackBattleHandler::BeforeStep(IBattle& battle) { _needs.Deployment.HandOver(battle); }

Promise<std::optional<BattleResult>> TutorialAttackBattleHandler::FinishBattle(IBattle& battle) {
    _needs.Deployment.End();
    BattleResult result;
    result.Outcome = result.Status = battle.BattleOutcome();
    result.ResourcesGained = TakenLoot(battle);
    result.Crowns = _needs.ScoutInfo.MaxCrownsAvailable();
    return _needs.Timers.Until(&_battle, [this] { return _needs.Stars.StarsToFinishMoving() == 0; })
        .Then(&_battle, [this, result] {
            _needs.Victory.Show(result);
            _needs.States.Fire(BaseViewState::TutorialDynamic);
            return std::optional<BattleResult>(); // the tutorial leads on
        });
}

void TutorialAttackBattleHandler::EndBattle() {
    _battle.Renew();
    _needs.Deployment.End();
}

} // namespace Palvo
