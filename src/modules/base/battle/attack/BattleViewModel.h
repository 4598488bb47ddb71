#pragma once

#include "core/Container.h"
#include "modules/base/battle/hud/BattleHudViewModel.h"
#include "modules/base/battle/hud/BattleResources.h"

namespace Palvo {

class IBattleHandler;

// What the player sees while attacking.
class BattleViewModel final : public BattleHudViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, ShowPlayerData, false)
    QUIET_PROPERTY(int, AvailableCrowns, 0) // that can be won
    PROPERTY(int, Timeleft, 120)            // in seconds
    COMPUTED(bool, RetreatButtonIsActive)
    QUIET_PROPERTY(bool, IsBeginning, false) // until the server has said what fights
    QUIET_PROPERTY(bool, IsWaiting, false)   // for its verdict
    PROPERTY(Palvo::EnemyResourcesSubViewModel*, EnemyResources)
    PROPERTY(Palvo::PlayerResourcesSubViewModel*, PlayerResources)
public:
    BattleViewModel(Lazy<IBattleHandler> battleHandler, ITutorialService& tutorialService,
                    ICountLerpController& countLerpController, OnBattleItemTypeSelectedSignal& selected);

    void ShowTime(float curBattleTime, float maxBattleTime) override;
    void ShowLoot(ItemTypeEnum resourceType, int taken) override;
    void ResetView();

    Q_INVOKABLE void SurrenderFromBattle();

private:
    Lazy<IBattleHandler> _battleHandler;
    ITutorialService& _tutorialService;
    Owned<EnemyResourcesSubViewModel> _enemyResources;
    Owned<PlayerResourcesSubViewModel> _playerResources;
};

} // namespace Palvo
