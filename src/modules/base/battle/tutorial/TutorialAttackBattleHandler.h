#pragma once

#include "core/Owner.h"
#include "modules/base/battle/IBattleKind.h"

namespace Palvo {

class BaseViewStateSignal;
class BattleStarsViewModel;
class BattleViewModel;
class Deployment;
class IArmyProvider;
class IBaseViewer;
class PromiseTimerRunner;
class TutorialScoutInfoProvider;
class VictoryTutorialViewModel;

// The first attack of a newcomer, on the camp of the barbarians. The server does not hear of it.
class TutorialAttackBattleHandler final : public IBattleKind, private Owner {
public:
    struct Needs {
        IArmyProvider& Army;
        IBaseViewer& BaseViewer;
        TutorialScoutInfoProvider& ScoutInfo;
        Palvo::Deployment& Deployment;
        BattleViewModel& Hud;
        BattleStarsViewModel& Stars;
        VictoryTutorialViewModel& Victory;
        BaseViewStateSignal& States;
        PromiseTimerRunner& Timers;
    };
    explicit TutorialAttackBattleHandler(const Needs& needs) : _needs(needs) {}

    Promise<Battle::BattleInput> CreateBattleInput() override;
    BattleHudViewModel* Hud() override;
    bool HasStars() override { return true; }
    void BeforeStep(Battle::IBattle& battle) override;
    Promise<std::optional<BattleResult>> FinishBattle(Battle::IBattle& battle) override;
    void EndBattle() override;

private:
    const Needs _needs;
    Scope _battle;
};

} // namespace Palvo
