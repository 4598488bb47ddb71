#pragma once

#include "core/Container.h"
#include "modules/base/battle/hud/BattleHudViewModel.h"
#include "modules/base/battle/hud/ResourceCells.h"
#include "screens/inbox/BattleReplayBackIntentSignal.h"

namespace Palvo::inline Api::inline Poco {
struct BattleRetrieve;
}
namespace Palvo::Battle {
struct BattleInput;
}

namespace Palvo {

class EnemyResources;
class IBattleHandler;
class IBattleReplayProvider;
class Travel;

// Lets the player watch a battle: both sides and their loot, its time, and how fast it goes.
class BattleReplayViewModel final : public BattleHudViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, IsPaused, false)
    OWN_PROPERTY(bool, IsDoubleSpeed, false)
    QUIET_PROPERTY(float, TotalBattleTime, 120)
    OWN_PROPERTY(float, CurrentBattleTime, 0)
    COMPUTED(float, BattleTimePercentage)
    PROPERTY(Palvo::ResourceCellsSubViewModel*, AttackerResources) // what is taken
    PROPERTY(Palvo::ResourceCellsSubViewModel*, DefenderResources) // what is left
    PROPERTY(bool, IsStrongholdWarReplay, false)
public:
    BattleReplayViewModel(Lazy<IBattleHandler> battleHandler, Lazy<IBattleReplayProvider> replays,
                          Travel& travel, BattleReplayBackIntentSignal& backIntentSignal,
                          ICountLerpController& countLerpController, OnBattleItemTypeSelectedSignal& selected,
                          EnemyResources& enemyResources);

    void Setup(const BattleRetrieve& replay, const Battle::BattleInput& input, bool isStrongholdWar);
    void ShowTime(float curBattleTime, float) override { SetCurrentBattleTime(curBattleTime); }
    void ShowLoot(ItemTypeEnum resourceType, int taken) override;

    Q_INVOKABLE void OnPauseButtonPressed();
    Q_INVOKABLE void OnSpeedButtonPressed();
    Q_INVOKABLE void OnBackButtonPressed();

private:
    void ApplyTimeScale();

    Lazy<IBattleHandler> _battleHandler;
    Lazy<IBattleReplayProvider> _replays;
    Travel& _travel;
    EnemyResources& _enemyResources;
    BattleReplayBackIntent _backIntent = BattleReplayBackIntent::MapInbox;
    Owned<ResourceCellsSubViewModel> _attackerResources, _defenderResources;
};

} // namespace Palvo
