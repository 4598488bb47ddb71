#include "battle/SimpleBattle.h"

#include <algorithm>
#include <cmath>

// How a battle ends, and what the attacker gets for it.
namespace Palvo::Battle {
namespace {

enum Star { GreatHallStar, HalfStar, AllStar };

// A building that never had any health is gone.
float LostShareOf(const IBattleBuilding& building) {
    return building.MaxHealth > 0 ? (building.MaxHealth - building.CurHealth) / building.MaxHealth : 1;
}

int32_t ToWhole(float amount) { return amount >= float(INT32_MAX) ? INT32_MAX : int32_t(amount); }

} // namespace

bool SimpleBattle::HasEnded() const {
    if (_isStarEarned[AllStar] || _curBattleTime >= _maxBattleTime) return true;
    if (int64_t(_battleSummoningTrees.size()) < _availableSummoningTrees) return false;
    int64_t units = _availableUnitCount;
    for (const auto& tree : _battleSummoningTrees) units += tree->UnitCount();
    if (int64_t(_attackingUnits.size()) < units) return false;
    return std::count_if(_attackingUnits.begin(), _attackingUnits.end(),
                         [](const auto& unit) { return !unit->IsAlive(); }) >= units;
}

void SimpleBattle::Finish() {
    _battleState = BattleState::Finished;
    SetupOutcome();
}

void SimpleBattle::Surrender() {
    Finish();
    _hasSurrendered = true;
}

// The great hall counts as it is now: it need not have earned its star yet.
int SimpleBattle::StarCount() const {
    return int(_isStarEarned[HalfStar]) + int(_isStarEarned[AllStar]) + int(IsGreatHallDestroyed());
}

void SimpleBattle::SetupOutcome() {
    _battleOutcome = Palvo::BattleOutcome(int(BattleOutcome::Defeat) + StarCount());
}

int SimpleBattle::CountDestroyed() const {
    return int(std::count_if(_countedBuildings.begin(), _countedBuildings.end(),
                             [](const IBattleBuilding* building) { return !building->IsAlive(); }));
}

void SimpleBattle::EvaluateStars() {
    const int destroyed = CountDestroyed();
    const auto half = int(std::ceil(float(_countedBuildings.size()) * 0.5f));
    const bool isReached[] = {IsGreatHallDestroyed(), destroyed >= half,
                              destroyed >= int(_countedBuildings.size())};
    for (const Star star : {GreatHallStar, HalfStar, AllStar}) {
        if (_isStarEarned[star] || !isReached[star]) continue;
        _isStarEarned[star] = true;
        SetupOutcome();
        OnStarEarnedEvent.Raise(star, _battleOutcome);
    }
}

// Buildings that fall after the figure was read count from the next step that reports any.
float SimpleBattle::DestructionPercentage() {
    if (!_destructionPercentage)
        _destructionPercentage =
            _countedBuildings.empty() ? 0 : float(CountDestroyed()) / float(_countedBuildings.size());
    return *_destructionPercentage;
}

// Half of each resource lies in the great hall and half in the buildings that store it; all in the great hall
// if no building does.
void SimpleBattle::CalculatePlunder() {
    const float hallShare = LostShareOf(*_centerTower);
    for (const Loot& loot : _loot) {
        int32_t& plundered = _resourcesPlundered.At(loot.Type);
        if (plundered >= loot.Available) continue;
        const auto available = float(loot.Available);
        float amount = hallShare * available;
        if (!loot.Stores.empty()) {
            float share = 0;
            for (const IBattleBuilding* store : loot.Stores)
                share += store->State == BattleBuildingState::Dead ? 1 : LostShareOf(*store);
            share /= float(loot.Stores.size());
            const bool isAll = share >= 1 && _centerTower->State == BattleBuildingState::Dead;
            amount = isAll ? available : hallShare * (available * 0.5f) + share * (available * 0.5f);
        }
        plundered = ToWhole(std::min(amount, available));
    }
}

} // namespace Palvo::Battle
