#include "modules/base/battle/BattleRun.h"

namespace Palvo {

using namespace Battle;

BattleRun::BattleRun(std::unique_ptr<IBattle> battle) : _battle(std::move(battle)) {
    // The step in which a unit attacks counts towards its delay. Half a step makes up for what is rounded.
    for (const auto& building : _battle->BattleBuildings()) Listen(*building, 0.5f);
    _battle->OnAttackingUnitAddedEvent.Subscribe(this, [this](IBattleUnit* unit) {
        Listen(*unit, 1.5f);
        unit->OnBattleTargetFound.Subscribe(this, [this, unit](const IBattleEntry* found) {
            if (found && !std::exchange(_lastTargets[unit], found)) _news.FirstTargets.push_back(found);
        });
    });
    _battle->OnDefendingUnitAddedEvent.Subscribe(this, [this](IBattleUnit* unit) { Listen(*unit, 1.5f); });
    _battle->OnStarEarnedEvent.Subscribe(this,
                                         [this](int star, BattleOutcome) { _news.Stars.push_back(star); });
}

// Called inside a step as well: nobody else uses the news then.
void BattleRun::Listen(IBattleEntry& entry, float stepsSaved) {
    entry.OnSuccessfulAttack.Subscribe(this, [this, &entry, saved = stepsSaved / 60] {
        // Whoever strikes a wall in the way has let go of it when the strike is told.
        const IBattleEntry* target = entry.BattleTarget ? entry.BattleTarget : _lastTargets[&entry];
        const float time = _battle->CurBattleTime();
        _news.Attacks.push_back({&entry, target, target ? target->GridPosition : Cell(), time,
                                 time + std::max(entry.DamageDelay - saved, 0.0f)});
    });
}

void BattleRun::Tick(WorkerPool& worker, float deltaTime) {
    _isFree = false;
    worker.Run([run = shared_from_this(), deltaTime] {
        try {
            run->_battle->Tick(deltaTime);
        } catch (...) {
            run->_news.Error = std::current_exception();
        }
        run->_isFree.store(true, std::memory_order_release);
    });
}

} // namespace Palvo
