#pragma once

#include "core/Container.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "core/Ref.h"
#include "modules/base/battle/BattleRun.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/IBattleKind.h"

namespace Palvo {

class BaseViewStateSignal;
class BattleHudViewModel;
class BattleStarsViewModel;
class EnemyResources;
class IBaseProvider;
class IBattleViews;
class ITime;
class PromiseTimerRunner;
class SimpleBattlePositioner;
class VictoryViewModel;
struct InputEvents;

// Fights a battle beside the frames that show it. A frame never waits for a step: battle time that passes
// meanwhile goes to the next one.
class BattleFactoryBattleHandler final : public IBattleHandler, public ITickable, private Owner {
public:
    struct Needs {
        Every<IBattleKind> Kinds;
        IBattleViews& Views;
        SimpleBattlePositioner& Positioner;
        IBaseProvider& BaseProvider;
        ITime& Time;
        PromiseTimerRunner& Timers;
        BattleStarsViewModel& Stars;
        VictoryViewModel& Victory;
        Palvo::EnemyResources& EnemyResources;
        BaseViewStateSignal& States;
        InputEvents& Input;
    };
    explicit BattleFactoryBattleHandler(const Needs& needs);

    float BattleTimeScale() override { return _battleTimeScale; }
    void SetBattleTimeScale(float scale) override { _battleTimeScale = scale; }
    Promise<> InitializeBattle() override;
    Promise<> InitializeBattle(IBattleKind& kind) override;
    void DeinitializeBattle() override;
    void SurrenderBattle() override;
    bool IsFighting() const override { return _isActive; }
    void Tick() override;

private:
    void Begin(const Battle::BattleInput& input);
    void TakeNews();
    void UpdateHud();
    void UpdateBuildings(BattleHudViewModel& hud);
    void FinishBattle();
    void GiveUpAtOnce();
    void ShowResult(const BattleResult& result);
    void Show(bool isFirst);

    Needs _needs;

    WorkerPool _worker{2}; // one for the step, one for what it has done ahead
    float _battleTimeScale = 1;
    Scope _life; // of one battle
    IBattleKind* _kind = nullptr;
    std::shared_ptr<BattleRun> _run;
    std::shared_ptr<const Battle::BattleSnapshot> _snapshot;
    std::vector<BattleAttack> _attacks;                     // that no view has seen yet
    std::vector<const Battle::IBattleEntry*> _firstTargets; // likewise
    bool _isActive = false;
    bool _wantsToSurrender = false;
    float _nextBattleTickDeltaTime = 0;
    int _standingBuildings = 0;
};

} // namespace Palvo
