#include "modules/base/battle/attack/BattleViewModel.h"

#include "core/PromiseTimer.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/battle/IBattleHandler.h"

#include <cmath>

namespace Palvo {
namespace {

constexpr float patientSeconds = 10;

} // namespace

BattleViewModel::BattleViewModel(Lazy<IBattleHandler> battleHandler, ITutorialService& tutorialService,
                                 ICountLerpController& countLerpController,
                                 OnBattleItemTypeSelectedSignal& selected, PromiseTimerRunner& timers)
    : BattleHudViewModel(countLerpController, selected), _battleHandler(std::move(battleHandler)),
      _tutorialService(tutorialService),
      _enemyResources(MakeOwned<EnemyResourcesSubViewModel>(countLerpController, tutorialService)),
      _playerResources(MakeOwned<PlayerResourcesSubViewModel>(countLerpController, tutorialService)),
      _timers(timers) {
    SetEnemyResources(_enemyResources.get());
    SetPlayerResources(_playerResources.get());
    tutorialService.OnTutorialFinished.Subscribe(this,
                                                 [this] { OnPropertyChanged("RetreatButtonIsActive"); });
}

bool BattleViewModel::GetRetreatButtonIsActive() const { return !_tutorialService.IsInTutorial(); }

void BattleViewModel::SetIsBeginning(const bool& value) {
    if (_valueIsBeginning == value) return;
    _valueIsBeginning = value;
    OnPropertyChanged("IsBeginning");
    WatchTheWait();
}

void BattleViewModel::SetIsWaiting(const bool& value) {
    if (_valueIsWaiting == value) return;
    _valueIsWaiting = value;
    OnPropertyChanged("IsWaiting");
    WatchTheWait();
}

void BattleViewModel::WatchTheWait() {
    _wait.Renew();
    SetCanStopWaiting(false);
    if (GetIsBeginning() || GetIsWaiting())
        _timers.Wait(&_wait, patientSeconds).Then(&_wait, [this] { SetCanStopWaiting(true); });
}

void BattleViewModel::ShowTime(float curBattleTime, float maxBattleTime) {
    const int left = int(std::ceil(maxBattleTime - curBattleTime));
    if (left != GetTimeleft()) SetTimeleft(left);
}

void BattleViewModel::ShowLoot(ItemTypeEnum resourceType, int taken) {
    _enemyResources->Update(resourceType, taken);
    _playerResources->Update(resourceType, taken);
}

void BattleViewModel::ResetView() {
    SetIsWaiting(false);
    SetDestructionPercentage(0);
    SetTimeleft(120);
    Deploy().SetSummoningTreeButtonActive(false);
    Deploy().GetPreparedSummoningTree()->SetIsActive(true);
}

void BattleViewModel::SurrenderFromBattle() { _battleHandler->SurrenderBattle(); }

} // namespace Palvo

#include "moc_BattleViewModel.cpp"
