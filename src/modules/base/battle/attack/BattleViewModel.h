#pragma once

#include "core/Container.h"
#include "modules/base/battle/hud/BattleHudViewModel.h"
#include "modules/base/battle/hud/BattleResources.h"

namespace Palvo {

class IBattleHandler;
class PromiseTimerRunner;

// What the player sees while attacking.
class BattleViewModel final : public BattleHudViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, ShowPlayerData, false)
    QUIET_PROPERTY(int, AvailableCrowns, 0) // that can be won
    PROPERTY(int, Timeleft, 120)            // in seconds
    COMPUTED(bool, RetreatButtonIsActive)
    QUIET_PROPERTY(bool, HasPlaced, false)      // a troop: the player knows how
    OWN_PROPERTY(bool, IsBeginning, false)      // until the server has said what fights
    OWN_PROPERTY(bool, IsWaiting, false)        // for its verdict
    QUIET_PROPERTY(bool, CanStopWaiting, false) // it has been silent for long
    PROPERTY(Palvo::EnemyResourcesSubViewModel*, EnemyResources)
    PROPERTY(Palvo::PlayerResourcesSubViewModel*, PlayerResources)
public:
    BattleViewModel(Lazy<IBattleHandler> battleHandler, ITutorialService& tutorialService,
                    ICountLerpController& countLerpController, OnBattleItemTypeSelectedSignal& selected,
                    PromiseTimerRunner& timers);

    void ShowTime(float curBattleTime, float maxBattleTime) override;
    void ShowLoot(ItemTypeEnum resourceType, int taken) override;
    void ResetView();

    Q_INVOKABLE void SurrenderFromBattle();
    Q_INVOKABLE void OnStopWaitingPressed() { StoppedWaiting.Raise(); }
    Event<> StoppedWaiting;

private:
    void WatchTheWait();

    Lazy<IBattleHandler> _battleHandler;
    ITutorialService& _tutorialService;
    Owned<EnemyResourcesSubViewModel> _enemyResources;
    Owned<PlayerResourcesSubViewModel> _playerResources;
    PromiseTimerRunner& _timers;
    Scope _wait;
};

} // namespace Palvo
