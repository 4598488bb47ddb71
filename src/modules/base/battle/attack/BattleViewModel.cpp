#include "modules/base/battle/attack/BattleViewModel.h"

#include "foundation/contracts/ITutorialService.h"
#include "modules/base/battle/IBattleHandler.h"

#include <cmath>

namespace Palvo {

BattleViewModel::BattleViewModel(Lazy<IBattleHandler> battleHandler, ITutorialService& tutorialService,
                                 ICountLerpController& countLerpController,
                                 OnBattleItemTypeSelectedSignal& selected)
    : BattleHudViewModel(countLerpController, selected), _battleHandler(std::move(battleHandler)),
      _tutorialService(tutorialService),
      _enemyResources(MakeOwned<EnemyResourcesSubViewModel>(countLerpController, tutorialService)),
      _playerResources(MakeOwned<PlayerResourcesSubViewModel>(countLerpController, tutorialService)) {
    SetEnemyResources(_enemyResources.get());
    SetPlayerResources(_playerResources.get());
}

bool BattleViewModel::GetRetreatButtonIsActive() const { return !_tutorialService.IsInTutorial(); }

void BattleViewModel::ShowTime(float curBattleTime, float maxBattleTime) {
    const int left = int(std::ceil(maxBattleTime - curBattleTime));
    if (left != GetTimeleft()) SetTimeleft(left);
}

void BattleViewModel::ShowLoot(ItemTypeEnum resourceType, int taken) {
    _enemyResources->Update(resourceType, taken);
    _playerResources->Update(resourceType, taken);
}

void BattleViewModel::ResetView() {
    SetDestructionPercentage(0);
    SetTimeleft(120);
    Deploy().SetSummoningTreeButtonActive(false);
    Deploy().GetPreparedSummoningTree()->SetIsActive(true);
}

void BattleViewModel::SurrenderFromBattle() { _battleHandler->SurrenderBattle(); }

} // namespace Palvo

#include "moc_BattleViewModel.cpp"
